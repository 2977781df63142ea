/*
 * Gives the app pictures and sharing through WeChat. `WxApiFunc` picks the implementation once,
 * when `WX_API` is created: the phone's plugin in the installed app, the global `wx` of WeChat's
 * script inside WeChat, or a set of empty answers elsewhere. Both classes pass their preparation
 * to `ClientSetUp` as `setUp`, and inside WeChat nothing works before the script has loaded and
 * accepted its signed parameters. There, the outcome of a share comes later, as a topic on the
 * event bus. In the installed app, the user gets a message instead.
 */
import { InjectionToken, NgZone, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { is_wechat } from '@app/platform/clients';
import { PhoneShell } from '@app/platform/phone-shell';
import { type Share, WechatPlugin } from '@app/platform/wechat-plugin';
import { settings } from '@settings';
import { errorText } from '@shared/error-text';
import { EventBus, type Topic } from '@shared/event-bus';
import { loadScript } from '@shared/load-script';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { ClientSetUp, signedAddress } from './client-set-up';
import { shareCanceled, shareSucceeded } from './share-topics';

/** Without WeChat, every method returns an empty result. */
interface WxApi {
  /** Whether `$resolve` has succeeded. Undefined without WeChat. */
  $resolved?: boolean;
  $resolve(): Promise<void>;
  /** Resolves with the local ids of the chosen pictures. */
  chooseImage(options?: object): Promise<string[]>;
  /** Resolves with the picture's id on WeChat's servers. */
  uploadImage(options?: object): Promise<string>;
  /** Sends to a chat. */
  setupSharePrivate(share: Share): Promise<unknown>;
  /** Shares in the user's timeline, for all contacts. */
  setupSharePublic(share: Share): Promise<unknown>;
  isInstalled(): boolean | Promise<boolean>;
}

export const WX_API = new InjectionToken<WxApi>('app.config');

/**
 * Runs as a provider factory, because `inject` here and in the fields of both classes needs an
 * injection context. The phone shell is checked first, so it wins even if `is_wechat` is also
 * true.
 */
export function WxApiFunc(): WxApi {
  if (inject(PhoneShell).present) return new WechatCordovaApi();
  return is_wechat ? new WechatApi() : noWechat;
}

const noWechat: WxApi = {
  $resolve: async () => {},
  chooseImage: async () => [],
  uploadImage: async () => '',
  setupSharePrivate: async () => '',
  setupSharePublic: async () => '',
  isInstalled: () => false,
};

/**
 * Adds the module to the types of the RPC client, so that `API.module('wechat')` compiles. It has
 * no effect at run time.
 */
declare module '@api/rpc/client' {
  interface RemoteModules {
    wechat: {
      /** The parameters for `wx.config`, signed for the page's address. */
      getJSDKParams(request: { url: string; jsApiList: string[]; debug: boolean }): Promise<object>;
    };
  }
}

/**
 * WeChat's functions answer through callbacks in their options. `ask` turns them into promises.
 */
type SdkCall<Answer> = (options: object & { success(answer: Answer): void; fail(error: unknown): void }) => void;

type ShareHandler = (share: Share & { success(): void; cancel(): void }) => void;

interface WechatSdk {
  config(parameters: unknown): void;
  ready(done: () => void): void;
  error(fail: (error: unknown) => void): void;
  chooseImage: SdkCall<{ localIds: string[] }>;
  uploadImage: SdkCall<{ serverId: string }>;
  onMenuShareAppMessage: ShareHandler;
  onMenuShareQQ: ShareHandler;
  onMenuShareTimeline: ShareHandler;
  onMenuShareWeibo: ShareHandler;
  onMenuShareQZone: ShareHandler;
}

/**
 * Looks up `wx` at each call, because it only exists once the script has run. Before that the
 * result is undefined, although the type doesn't say so, and a method such as `chooseImage`
 * rejects with a TypeError.
 */
const sdk = () => (window as unknown as { wx: WechatSdk }).wx;

export const loadWechatSdk = () => loadScript(settings.wechatSdk, { isThere: sdk });

/** For pages inside WeChat. The share methods only set what the user can share from WeChat's own menu. */
export class WechatApi extends ClientSetUp implements WxApi {
  private readonly events = inject(EventBus);
  /**
   * WeChat's script calls back outside Angular's control, so `offer` publishes within the zone.
   * Otherwise the view might not show what the subscribers change.
   */
  private readonly zone = inject(NgZone);

  protected async setUp(): Promise<void> {
    const parameters = await API.module('wechat').getJSDKParams({
      url: signedAddress(),
      jsApiList: [
        'chooseImage',
        'uploadImage',
        'onMenuShareTimeline',
        'onMenuShareAppMessage',
        'onMenuShareQQ',
        'onMenuShareWeibo',
        'onMenuShareQZone',
      ],
      debug: true,
    });
    // `sdk()` is used right below, so the script has to be there first.
    await loadWechatSdk();
    // Both handlers are set before `config` starts the check, so that neither outcome is missed.
    // The first one settles the promise, and a refusal makes `setUp` fail.
    await new Promise<void>((resolve, reject) => {
      sdk().error(reject);
      sdk().ready(resolve);
      sdk().config(parameters);
    });
  }

  async chooseImage(options: object = {}): Promise<string[]> {
    const { localIds } = await ask(sdk().chooseImage, options);
    return localIds;
  }

  async uploadImage(options: object = {}): Promise<string> {
    const { serverId } = await ask(sdk().uploadImage, options);
    return serverId;
  }

  /**
   * Resolves once the handlers are registered, not when the user has shared something. A later
   * call registers the new content with the same menu entries.
   */
  async setupSharePrivate(share: Share): Promise<void> {
    this.offer(sdk().onMenuShareAppMessage, share, 'App', 'app success');
    this.offer(sdk().onMenuShareQQ, share, 'QQ', 'qq success');
  }

  async setupSharePublic(share: Share): Promise<void> {
    this.offer(sdk().onMenuShareTimeline, share, 'Timeline');
    this.offer(sdk().onMenuShareWeibo, share, 'Weibo');
    this.offer(sdk().onMenuShareQZone, share, 'QZone');
  }

  isInstalled(): boolean {
    return false;
  }

  /**
   * Registers the content for one menu entry. If the user shares to the timeline, for example,
   * `shareSucceeded` is published with `Timeline`; if they cancel, `shareCanceled` is, with the
   * same value.
   */
  private offer(register: ShareHandler, { title, desc, link, imgUrl }: Share, channel: string, thanks?: string): void {
    const tell = (end: Topic<string>) => this.zone.run(() => this.events.publish(end, channel));
    register({
      title,
      desc,
      link,
      imgUrl,
      success: () => {
        // `alert` blocks, so subscribers hear of the share only after the user has closed the
        // message.
        if (thanks) alert(thanks);
        tell(shareSucceeded);
      },
      cancel: () => tell(shareCanceled),
    });
  }
}

/**
 * `success` and `fail` come after the spread, so they replace callbacks of the same name in
 * `options`. Otherwise the promise might never settle.
 */
function ask<Answer>(call: SdkCall<Answer>, options: object): Promise<Answer> {
  return new Promise((success, fail) => call({ ...options, success, fail }));
}

/** For the installed app, through the phone's WeChat app. */
export class WechatCordovaApi extends ClientSetUp implements WxApi {
  private readonly phone = inject(PhoneShell);
  private readonly wechat = inject(WechatPlugin);
  private readonly msgbox = inject(MsgboxService);

  protected setUp(): Promise<void> {
    return this.phone.ready;
  }

  async chooseImage(): Promise<string[]> {
    return [];
  }

  async uploadImage(): Promise<string> {
    return '';
  }

  /**
   * Success and failure both become a text, so a failed share doesn't reject. The caller can't
   * tell the two apart.
   */
  async setupSharePrivate(share: Share): Promise<void> {
    const message = await this.wechat.share(share, 'chat').then(
      () => '分享成功',
      (reason) => `分享失败:${errorText(reason)}`,
    );
    this.msgbox.log(message);
  }

  async setupSharePublic(share: Share): Promise<void> {
    const message = await this.wechat.share(share, 'timeline').then(
      () => '分享成功',
      (reason) => `分享失败${errorText(reason)}`,
    );
    alert(message);
  }

  isInstalled(): Promise<boolean> {
    return this.wechat.isInstalled();
  }
}
