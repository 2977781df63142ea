// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { TitleBarComponent } from '@ui/title-bar.component';
import { rewardPage } from '../pages';
import { RewardDetailComponent } from './reward-detail.component';

/** Returns true if the user wants the reward, otherwise false or undefined. */
@Component({
  imports: [IonContent, IonFooter, RewardDetailComponent, TitleBarComponent],
  template: `
    @if (data) {
      <ion-header [heading]="data.title" ownBack backText="取消" (back)="dismiss()" />
      <ion-content>
        <reward-detail [data]="data" [detailSelected]="isSelected" (isSelected)="isSelected = $event" />
      </ion-content>
      <ion-footer class="cf-actions">
        @if (data.canSelected) {
          <button type="button" class="cf-button" (click)="sure()">确定</button>
        } @else {
          <button type="button" class="cf-button" (click)="exchange()">立即兑换</button>
        }
      </ion-footer>
    }
  `,
})
export class RewardPage implements PageHooks {
  /**
   * `inject` can't infer the result type from the class, so it is written out. It has to match the
   * second type argument of `rewardPage`.
   */
  private readonly modal = inject<ModalRef<boolean>>(ModalRef);
  /**
   * Undefined if either the parameters or their `data` are missing, and `pageCanEnter` then keeps
   * the page shut.
   */
  protected readonly data = pageParams(rewardPage)?.data;
  /**
   * Starts with the opener's choice and then follows the checkbox, without changing the opener's
   * object. It must stay below `data`, because field initializers run from top to bottom.
   */
  protected isSelected = this.data?.isSelected;

  pageCanEnter(): boolean {
    return !!this.data;
  }

  dismiss(): void {
    // Closing without a value tells the opener that the user cancelled, unlike false, which is a
    // choice.
    void this.modal.close();
  }

  sure(): void {
    void this.modal.close(this.isSelected);
  }

  exchange(): void {
    // The tap itself is the choice here, so `isSelected` plays no part.
    void this.modal.close(true);
  }
}
