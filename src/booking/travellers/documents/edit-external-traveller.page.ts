/*
 * Shows one external contact without letting the user change it in place. The record `userInfo`
 * loads the contact by the id from the page parameters, and the template draws the rows that
 * `rowsOf` makes of its current document. Editing happens in a second modal, after which the
 * record is loaded again. Deleting closes this modal. Whether the user or somebody else deleted
 * the contact, the modal closes with a reply as its data and the contact's id as its role, and the
 * picker relies on both.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, Overlays, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { formatDate } from '@shared/dates';
import { LoadedRecord } from '@shared/loaded-record';
import { mayAct } from '@shared/work';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { bookingTap } from '../../core/booking-tap';
import { ECertificateType, ECertificateTypeText, ITravelerTypeType } from '../../core/booking.enums';
import { ConfigService } from '../../core/config.service';
import { type WriteReply } from '../../core/host-callbacks';
import { MsgboxService } from '../../core/msgbox.service';
import { type TravellerCertificate, currentDocument, storedTravellers } from '../../core/traveller';
import { createExternalTravellerPage, editExternalTravellerPage } from '../pages';
import { isDeleted } from './document-form';

/** Shows an external contact with the document that was saved last. */
@Component({
  selector: 'edit-external-traveller-page',
  imports: [IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="外部联系人">
      <ion-buttons slot="end"><ion-button (click)="toEdit()">编辑</ion-button></ion-buttons>
    </ion-header>
    <ion-content>
      @if (userInfo.value; as document) {
        <section class="cf-card">
          @for (row of rowsOf(document); track row.label) {
            <p class="cf-field">
              <span
                >{{ row.label }}<small>{{ row.note }}</small></span
              >
              <span class="value">{{ row.value }}</span>
            </p>
          }
        </section>
        <div class="cf-ways">
          <button type="button" class="cf-button warn secondary" (click)="toDel()">删除</button>
        </div>
      }
      <page-state [state]="userInfo.state" [error]="userInfo.error" (retry)="userInfo.retry()" />
    </ion-content>
  `,
  styleUrl: './document-page.scss',
})
export class EditExternalTravellerPage implements OnInit {
  private readonly staffId = pageParams(editExternalTravellerPage).id;
  private readonly modal = inject<ModalRef<WriteReply>>(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly config = inject(ConfigService);
  private readonly msgbox = inject(MsgboxService);
  private readonly editing = bookingTap();

  protected readonly deleting = bookingTap();
  /**
   * The key carries the traveller type as well as the id. `storedTravellers` returns a list, so
   * the one contact asked for is its first element, and an empty list means that the contact no
   * longer exists.
   */
  protected readonly userInfo = new LoadedRecord(async () => {
    const contact = { id: this.staffId, itravelerType: ITravelerTypeType.EXTERNAL_TRAVELER };
    const [traveller] = await storedTravellers([contact], this.config);
    if (!traveller) void this.leaveDeleted();
    return currentDocument(traveller);
  });

  ngOnInit(): void {
    void this.userInfo.reload();
  }

  /**
   * With an id, `createExternalTravellerPage` opens the existing contact. Its result is ignored
   * and the record is loaded again even if the user cancelled, so the page also picks up changes
   * made elsewhere in the meantime.
   */
  toEdit(): void {
    void this.editing.open(async () => {
      await this.overlays.modal(createExternalTravellerPage, { id: this.staffId }).closed;
      void this.userInfo.reload();
    });
  }

  /**
   * The modal closes only if the reply's `msg` is 'ok'. After another reply the page stays open
   * with the contact still on it.
   */
  toDel(): void {
    void this.deleting.run(async () => {
      const reply = await this.config.deleteExternalStaff(this.staffId);
      if (reply.msg === 'ok') await this.modal.close(reply, this.staffId);
    });
  }

  /**
   * The reply has to be an object even though its fields are empty. The picker unticks the id only
   * if there is data, and it reports a successful deletion only if `msg` is 'ok', which would be
   * wrong here.
   */
  private async leaveDeleted(): Promise<void> {
    if (!mayAct()) return;
    this.msgbox.log(isDeleted);
    await this.modal.close({ code: '', msg: '', data: '' }, this.staffId);
  }

  /**
   * The template tracks the rows by `label`, so no two rows may share one. An identity card gives
   * four rows, and another type of document gives seven, because the Latin names and the birthday
   * are added after the name.
   */
  protected rowsOf(document: TravellerCertificate): { label: string; note?: string; value?: string }[] {
    const ofPassport = [
      { label: '姓(拼音)', note: 'Surname', value: document.lastName },
      { label: '名(拼音)', note: 'Given name', value: document.firstName },
      { label: '出生日期', value: formatDate(document.birthday, 'YYYY年MM月DD日') },
    ];
    return [
      { label: '姓名', value: document.fullName },
      ...(document.certificateType === ECertificateType.ID ? [] : ofPassport),
      { label: '证件类型', value: ECertificateTypeText[document.certificateType] },
      { label: '证件号码', value: document.idNo },
      { label: '手机号', value: document.mobile },
    ];
  }
}
