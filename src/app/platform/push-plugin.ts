import { Injectable, inject } from '@angular/core';
import { shell } from './globals';
import { PhoneShell } from './phone-shell';

/** A notification or message as the phone hands it over; Android and iOS name the same things differently. */
export interface PushNotice {
  extras?: { link?: string };
  link?: string;
  message?: string;
  content?: string;
}

/** Push messages of the phone. */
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

  /** The text that names this device to the push service; empty until it has registered it. */
  async registrationId(): Promise<string> {
    const { plugin } = this;
    return plugin ? new Promise((resolve) => plugin.getRegistrationID(resolve)) : '';
  }

  /** The user tapped a notification. */
  onOpened(handler: (notice: PushNotice) => void): () => void {
    return this.phone.on<PushNotice>('jpush.openNotification', handler);
  }

  /** A message for the app itself arrived, which the phone does not show. */
  onMessage(handler: (notice: PushNotice) => void): () => void {
    return this.phone.on<PushNotice>('jpush.receiveMessage', handler);
  }

  setBadge(count: number): void {
    this.plugin?.setApplicationIconBadgeNumber(count);
  }

  /** Removes the app's notifications from the phone's list. */
  clearNotices(): void {
    this.plugin?.clearAllNotification();
  }
}
