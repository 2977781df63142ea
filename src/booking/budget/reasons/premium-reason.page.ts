/*
 * Loads the company's reasons for exceeding a budget, adds an entry for the user's own text, and
 * closes the modal with the choice. The two kinds of choice give different results: a company's
 * reason returns its id and name, while the user's own text returns an empty id. Nothing is
 * selected at first, and a failed check in `confirm` shows a message and leaves the modal open.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ConfigService } from '../../core/config.service';
import { type PremiumReason } from '../../core/host-callbacks';
import { MsgboxService } from '../../core/msgbox.service';
import { type PremiumChoice } from '../pages';
import { ReasonFieldComponent, ReasonRowComponent, hasReasonLength } from './reason-row.component';

/**
 * Its id only tells `confirm` that the user's own text is wanted. The result carries an empty id
 * instead.
 */
const ownReason: PremiumReason = { id: '1', isDefault: false, premiumReason: '其他原因' };

/** Asks for the reason why a booking costs more than its budget. */
@Component({
  selector: 'premium-reason',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    PageStateComponent,
    ReasonFieldComponent,
    ReasonRowComponent,
    TitleBarComponent,
  ],
  template: `
    <ion-header heading="超出预算">
      <ion-buttons slot="end"><ion-button (click)="confirm()">确认</ion-button></ion-buttons>
    </ion-header>
    <ion-content>
      <h2 class="cf-section">请选择超出预算的原因</h2>
      @if (premiumList.value; as reasons) {
        <section class="cf-card" role="radiogroup" data-marks aria-label="超出预算的原因">
          @for (reason of reasons; track reason) {
            <reason-row
              [text]="reason.premiumReason"
              [marked]="reason === selectedPremium"
              (tapped)="getPremium(reason)"
            />
          }
          @if (showsField) {
            <reason-field hint="请填写具体原因 10～20字内" [(text)]="writeReason" />
          }
        </section>
      }
      <page-state [state]="premiumList.state" [error]="premiumList.error" (retry)="premiumList.retry()" />
    </ion-content>
  `,
})
export class PremiumReasonPage implements OnInit {
  private readonly modal = inject<ModalRef<PremiumChoice>>(ModalRef);
  private readonly config = inject(ConfigService);
  private readonly msgbox = inject(MsgboxService);

  /**
   * The own reason comes last and is added only after the request succeeds, so a failed load
   * offers no choice at all. The spread builds a new array, which leaves the host's list
   * unchanged.
   */
  protected readonly premiumList = new LoadedRecord(async () => {
    const { companyId } = await this.config.getCurrentUserInfo();
    return [...(await this.config.getPremiumReason(companyId)), ownReason];
  });
  protected selectedPremium?: PremiumReason;
  protected writeReason = '';

  /**
   * Whether to show the field for the user's own text. Also true for a company's reason with the same name as
   * `ownReason`, although the text isn't sent then.
   */
  protected get showsField(): boolean {
    // Compares names, whereas `confirm` compares ids. False while nothing is selected.
    return this.selectedPremium?.premiumReason === ownReason.premiumReason;
  }

  ngOnInit(): void {
    void this.premiumList.reload();
  }

  /**
   * Leaves `writeReason` alone, so a text comes back when the user switches to a company's reason
   * and then returns to 其他原因. A second tap on the same row keeps it selected.
   */
  getPremium(reason: PremiumReason): void {
    this.selectedPremium = reason;
  }

  confirm(): void {
    const { selectedPremium, writeReason, msgbox } = this;
    if (!selectedPremium) return msgbox.log('请选择超出预算原因！');
    const isOther = selectedPremium.id === ownReason.id;
    // An empty text would also fail the length check, so this check must come first for its own
    // message to appear.
    if (isOther && !writeReason) return msgbox.log('请输入超出预算原因！');
    if (isOther && !hasReasonLength(writeReason)) return msgbox.log('内容需要在10～20字内！');
    // A text typed earlier is ignored when a company's reason is selected.
    void this.modal.close(
      isOther
        ? { premiumId: '', premiumStr: writeReason }
        : { premiumId: selectedPremium.id, premiumStr: selectedPremium.premiumReason },
    );
  }
}
