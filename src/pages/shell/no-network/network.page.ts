import { Component, DestroyRef, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalRef } from '@app/navigation';
import { NetworkState } from '@app/platform/network-state';
import { MsgboxService } from '@widgets/toast/msgbox.service';

/** Covers the app while the phone is offline, until the user taps 重试 with a connection. */
@Component({
  imports: [IonContent, IonHeader, IonToolbar],
  template: `
    <ion-header><ion-toolbar /></ion-header>
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/no-network.svg" alt="" />
        <p>网络无法连接</p>
        <button type="button" class="cf-button secondary" (click)="retry()">重试</button>
      </div>
    </ion-content>
  `,
})
export class NetworkPage {
  private readonly modal = inject(ModalRef);
  private readonly msgbox = inject(MsgboxService);
  /** Whether the phone has reported a connection since this page appeared. */
  private hasNetwork = false;

  constructor() {
    const stop = inject(NetworkState).onConnect(() => (this.hasNetwork = true));
    inject(DestroyRef).onDestroy(stop);
  }

  retry(): void {
    if (this.hasNetwork) void this.modal.close();
    else this.msgbox.log('暂无网络请稍后重试');
  }
}
