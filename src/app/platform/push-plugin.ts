import { Injectable, inject } from '@angular/core';
import { shell } from './globals';
import { PhoneShell } from './phone-shell';

/** A notification or message from the phone. Android and iOS use different fields for the same content. */
export interface PushNotice {
  extras?: { link?: string };
  link?: string;
  message?: string;
  content?: string;
}

@Injectable({ providedIn: 'root' })
export class PushPlugin {
  private readonly phone = inject(PhoneShell);

  get available(): boolean {
    return !!this.plugin;
  }

  private get plugin() {
    return shell.plugins?.jPushPlugin;
  }

  init(): void {
    this.plugin?.init();
  }

  setDebugMode(on: boolean): void {
    this.plugin?.setDebugMode(on);
  }

  /** The id of this phone at the push service. Empty until the service has registered the phone. */
  async registrationId(): Promise<string> {
    const { plugin } = this;
    return plugin ? new Promise((resolve) => plugin.getRegistrationID(resolve)) : '';
  }

  onOpened(handler: (notice: PushNotice) => void): () => void {
    return this.phone.on<PushNotice>('jpush.openNotification', handler);
  }

  /** Calls `handler` for a message to the app itself, which the phone doesn't show. */
  onMessage(handler: (notice: PushNotice) => void): () => void {
    return this.phone.on<PushNotice>('jpush.receiveMessage', handler);
  }

  setBadge(count: number): void {
    this.plugin?.setApplicationIconBadgeNumber(count);
  }

  clearNotices(): void {
    this.plugin?.clearAllNotification();
  }
}
