/*
 * Lets the user pick one of the company's trip reasons and write a text of 10 to 20 characters for
 * it. Loading the list also restores an earlier choice from the params. Taps then change the
 * chosen reason, its check mark and the text together, and confirming closes the modal with the
 * reason and the text.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ConfigService } from '../../core/config.service';
import { type TripReason } from '../../core/host-callbacks';
import { MsgboxService } from '../../core/msgbox.service';
import { type TripReasonChoice, addReasonPage } from '../pages';
import { ReasonFieldComponent, ReasonRowComponent, hasReasonLength } from './reason-row.component';

@Component({
  selector: 'add-reason-page',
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
    <ion-header heading="添加事由">
      <ion-buttons slot="end"><ion-button (click)="confirm()">确认</ion-button></ion-buttons>
    </ion-header>
    <ion-content>
      <h2 class="cf-section">请选择分类</h2>
      <section class="cf-card" role="radiogroup" data-marks aria-label="分类">
        @for (entry of reData.value; track entry) {
          <reason-row [text]="entry.reason" [marked]="isMarked(entry)" (tapped)="updateSelected(entry)">
            @if (isMarked(entry)) {
              <reason-field hint="请输入事由10～20字内" [(text)]="writeReason" />
            }
          </reason-row>
        }
      </section>
      <page-state
        [state]="reData.state"
        [error]="reData.error"
        emptyText="企业还没有设置出差事由"
        (retry)="reData.retry()"
      />
    </ion-content>
  `,
})
export class AddReasonPage implements OnInit {
  private readonly params = pageParams(addReasonPage);
  private readonly modal = inject<ModalRef<TripReasonChoice>>(ModalRef);
  private readonly config = inject(ConfigService);
  private readonly msgbox = inject(MsgboxService);

  protected readonly reData = new LoadedRecord(() => this.load());
  protected writeReason = '';
  /**
   * The reason that the user tapped last, or chose earlier. A second tap on this reason removes its check mark, but the
   * modal still returns the reason.
   */
  private reason?: TripReason;
  /**
   * Kept apart from `reason`, so that removing the check mark hides the text field without losing
   * the reason.
   */
  private hasMark = false;

  ngOnInit(): void {
    void this.reData.reload();
  }

  protected isMarked(entry: TripReason): boolean {
    // Compares objects, not ids, so `reason` must be an entry of the list on the screen. `load`
    // takes it from the list that it returns.
    return this.hasMark && entry === this.reason;
  }

  updateSelected(entry: TripReason): void {
    // An entry without an id can't be chosen.
    if (!entry.id) return;
    this.hasMark = !this.isMarked(entry);
    this.reason = entry;
    // A newly marked reason starts with an empty text. Removing the mark keeps the text: after a
    // tap on a reason, 12 characters and a second tap, `confirm` still returns that reason with
    // the 12 characters. A third tap clears them.
    if (this.hasMark) this.writeReason = '';
  }

  confirm(): void {
    const { reason, writeReason } = this;
    // One message covers both a missing reason and a text of the wrong length, and the modal stays
    // open.
    if (!reason || !hasReasonLength(writeReason)) return this.msgbox.log('事由内容需要在10～20字内');
    void this.modal.close({ id: reason.id, name: reason.reason, writeReason });
  }

  private async load(): Promise<TripReason[]> {
    const { companyId } = await this.config.getCurrentUserInfo();
    // Without a company there is no request, and the list is empty, as it is when the answer has
    // no data.
    const reasons = (companyId && (await this.config.getReason(companyId)).data) || [];
    // Takes the first reason in the company's order whose id is among the params. Each load sets
    // the choice anew, so a reload drops what the user tapped since. If no id matches, the earlier
    // text isn't restored either.
    this.reason = reasons.find(({ id }) => this.params.reasonId.includes(id));
    this.hasMark = !!this.reason;
    if (this.reason) this.writeReason = this.params.writeReason;
    return reasons;
  }
}
