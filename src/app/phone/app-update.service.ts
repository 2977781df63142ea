import { Injectable, inject } from '@angular/core';
import { C } from '@api/config';
import { type OverlayRef, Overlays } from '@app/navigation';
import { HotUpdate } from '@app/platform/hot-update';
import { PhoneShell } from '@app/platform/phone-shell';

const steps = [
  'chcp_updateInstalled',
  'chcp_updateIsReadyToInstall',
  'chcp_nothingToUpdate',
  'chcp_beforeInstall',
  'chcp_beforeAssetsInstalledOnExternalStorage',
  'chcp_assetsInstalledOnExternalStorage',
  'chcp_assetsInstallationError',
];

/** Offers an update as soon as the phone has downloaded newer web files. */
@Injectable({ providedIn: 'root' })
export class AppUpdateService {
  private readonly plugin = inject(HotUpdate);
  private readonly phone = inject(PhoneShell);
  private readonly overlays = inject(Overlays);
  private offer?: OverlayRef;

  async appUpdate(): Promise<void> {
    if (!this.plugin.available) return;
    this.registerAppUpdateListener();
    const ready = await this.plugin.fetch(`${C.update}/chcp.json`);
    if (!ready || this.offer) return;
    this.offer = this.overlays.alert({
      title: '提示',
      message: '是否立即更新',
      backdropDismiss: false,
      outlivesLogin: true,
      buttons: [
        { text: '取消', handler: () => this.phone.exitApp() },
        { text: '确定', handler: () => void this.install() },
      ],
    });
    await this.offer.closed;
    this.offer = undefined;
  }

  private registerAppUpdateListener(): void {
    for (const step of steps) this.phone.on(step, this.note);
    this.phone.on('chcp_updateInstallFailed', this.noteFailure);
  }

  private readonly note = (event: Event): void => console.log(event.type, event);
  private readonly noteFailure = (event: Event): void => console.error(event.type, event);

  /**
   * The alert stays open until the phone restarts the app: closing it would change the browser's history, which stops
   * the restart.
   */
  private async install(): Promise<void> {
    const waiting = this.overlays.alert({ title: '更新中，请稍等', backdropDismiss: false, outlivesLogin: true });
    try {
      const failure = await this.plugin.install();
      if (!failure) return;
      console.error(failure);
    } catch (error) {
      console.error(error);
      alert('更新时发生错误');
    }
    void waiting.close();
  }
}
