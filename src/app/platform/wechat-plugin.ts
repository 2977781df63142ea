import { Injectable } from '@angular/core';
import { shell } from './globals';

/** A card that the user shares. Tapping the card opens `link`. */
export interface Share {
  title: string;
  desc: string;
  link: string;
  imgUrl: string;
  /** This field and the next two are only sent by the installed app. */
  mediaTagName?: string;
  messageExt?: string;
  messageAction?: string;
}

/** Without the plugin, the WeChat app counts as not installed. */
@Injectable({ providedIn: 'root' })
export class WechatPlugin {
  async isInstalled(): Promise<boolean> {
    const plugin = shell.Wechat;
    return !!plugin && new Promise((resolve, reject) => plugin.isInstalled(resolve, reject));
  }

  /** Rejects with WeChat's reason. */
  async share(card: Share, to: 'chat' | 'timeline'): Promise<void> {
    const plugin = shell.Wechat;
    if (!plugin) throw '未安装微信';
    const { title, desc, link, imgUrl, mediaTagName, messageExt, messageAction } = card;
    const message = {
      title,
      description: desc,
      thumb: imgUrl,
      mediaTagName,
      messageExt,
      messageAction,
      media: { type: plugin.Type.WEBPAGE, webpageUrl: link },
    };
    const scene = to === 'chat' ? plugin.Scene.SESSION : plugin.Scene.TIMELINE;
    return new Promise((resolve, reject) => plugin.share({ message, scene }, resolve, reject));
  }
}
