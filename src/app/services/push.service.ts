import { Injectable, inject } from '@angular/core';
import { API, modulesReady } from '@api/rpc/client';
import { PhoneShell } from '@app/platform/phone-shell';
import { type PushNotice, PushPlugin } from '@app/platform/push-plugin';
import { storedLogin } from '@shared/login-keys';
import { storedText } from '@shared/stored-key';

/** The document event for a tapped notification. Its `detail.link` is the path of the page to open. */
export const openNotifyLink = 'openNotifyLink';

/** The id with which this phone was last registered for push notifications. */
export const storedPushId = storedText('jpushId', 'device');

@Injectable({ providedIn: 'root' })
export class PushService {
  private readonly phone = inject(PhoneShell);
  private readonly plugin = inject(PushPlugin);

  /** Call this again whenever the user may have changed. */
  async initJPush(): Promise<void> {
    const isConnected = await modulesReady('auth').then(
      () => true,
      () => false,
    );
    if (!isConnected || !this.plugin.available) return;
    this.plugin.onOpened(this.open);
    this.plugin.onMessage(this.show);
    this.plugin.init();
    this.phone.on('needJPushId', this.register);
    void this.register();
    this.phone.on('resume', this.clear);
    this.plugin.setDebugMode(true);
  }

  private readonly register = async (): Promise<void> => {
    try {
      const jpushId = await this.plugin.registrationId();
      if (!jpushId || !storedLogin.get()) return;
      await API.module('auth').saveOrUpdateJpushId({ jpushId });
      storedPushId.set(jpushId);
    } catch (error) {
      console.error(error);
    }
  };

  private readonly open = (notice: PushNotice): void => {
    try {
      const link = this.phone.os === 'Android' ? encodeInnerLink(notice.extras?.link) : notice.link;
      if (!link) return;
      const path = link.slice(link.indexOf('#') + 1) || '/';
      document.dispatchEvent(new CustomEvent(openNotifyLink, { detail: { link: path } }));
    } catch (error) {
      console.error(error);
    }
  };

  private readonly show = ({ message, content }: PushNotice): void => {
    const text = this.phone.os === 'Android' ? message : content;
    if (text) alert(text);
  };

  private readonly clear = (): void => {
    for (const step of [() => this.plugin.setBadge(0), () => this.plugin.clearNotices()]) {
      try {
        step();
      } catch (error) {
        console.error(error);
      }
    }
  };
}

/**
 * A link that switches the company contains a link to open afterwards. Encode the inner link, so that its slashes don't
 * split the path.
 */
function encodeInnerLink(link: string | undefined): string | undefined {
  const [, inner, company] = /\/link-switch\/(.*)\/(.*)$/s.exec(link ?? '') ?? [];
  return inner === undefined ? link : `/link-switch/${encodeURIComponent(inner)}/${company}`;
}
