import { Directive, type OnInit, inject } from '@angular/core';
import { DatePicker, ModalRef, Overlays } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { formatDate, now } from '@shared/dates';
import { mayAct } from '@shared/work';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { bookingTap } from '../../core/booking-tap';
import { ECertificateType, ECertificateTypeText } from '../../core/booking.enums';
import { MsgboxService } from '../../core/msgbox.service';
import { type TravellerCertificate } from '../../core/traveller';
import { type DocumentForm, isDeleted } from './document-form';

const { ID, PASSPORT, HKMTP, OTHERS } = ECertificateType;

export const documentPageImports = [IonContent, IonFooter, PageStateComponent, TitleBarComponent];

/** The form for a document, as a modal whose result is the saved document. */
@Directive()
export abstract class DocumentPage implements OnInit {
  protected abstract readonly form: DocumentForm;
  protected abstract readonly heading: string;
  /** The title of the question before saving. */
  protected abstract readonly question: string;
  /** Whether the user can change the name and mobile number. */
  protected abstract readonly editsHolder: boolean;
  /** The type of document to show first. Default: the document that was saved last. */
  protected readonly wantedType?: ECertificateType;

  private readonly modal = inject<ModalRef<TravellerCertificate>>(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly datePicker = inject(DatePicker);
  private readonly msgbox = inject(MsgboxService);
  private readonly choosing = bookingTap();
  private readonly submitting = bookingTap();
  protected readonly saving = bookingTap();

  protected get birthday(): string {
    return formatDate(this.form.userInfo.birthday, 'YYYY年MM月DD日');
  }

  ngOnInit(): void {
    void this.open();
  }

  protected async open(): Promise<void> {
    await this.form.open();
    if (this.wantedType && !this.form.failed) await this.form.setType(this.wantedType);
    if (!this.form.isGone || !mayAct()) return;
    this.msgbox.log(isDeleted);
    await this.modal.close();
  }

  choseCardType(): void {
    const buttons = [ID, PASSPORT, HKMTP, OTHERS].map((type) => ({
      text: ECertificateTypeText[type]!,
      handler: () => void this.form.setType(type),
    }));
    void this.choosing.open(
      () => this.overlays.actionSheet({ buttons: [...buttons, { text: '取消', role: 'cancel' }] }).closed,
    );
  }

  dateTimeClick(): void {
    void this.choosing.open(async () => {
      // The picker starts with 1980, because that is closer to most birthdays than today.
      const date = (this.form.userInfo.birthday ||= '1980-01-01');
      const chosen = await this.datePicker.pick({ title: '出生日期', look: 'wheel', date, max: now() });
      if (chosen) this.form.userInfo.birthday = formatDate(chosen, 'YYYY-MM-DD');
    });
  }

  submit(): void {
    void this.submitting.run(async () => {
      if (!(await this.form.isSettled()) || !mayAct()) return;
      this.form.tidy();
      const problem = this.form.problem();
      if (problem) return this.msgbox.log(problem);
      if (await this.isConfirmed()) await this.save();
    });
  }

  /** Sets the text of a field without moving the cursor. */
  protected typed(name: 'lastName' | 'firstName' | 'idNo', event: Event): void {
    const field = event.target as HTMLInputElement;
    const { value, selectionStart, selectionEnd } = field;
    // A Chinese keyboard loses the current syllable if the code changes the text.
    this.form.type(name, value, (event as InputEvent).isComposing);
    if (this.form.userInfo[name] === value) return;
    field.value = this.form.userInfo[name] ?? '';
    field.setSelectionRange(selectionStart, selectionEnd);
  }

  /** The user can't leave the page before the document is saved. Otherwise a booking could use the old document. */
  private async save(): Promise<void> {
    const outcome = { at: this.heading, open: () => this.modal.close() };
    await this.saving.run(async () => this.modal.close(await this.form.save()), { outcome });
  }

  private async isConfirmed(): Promise<boolean> {
    const { userInfo, isIdCard, choseCardName } = this.form;
    const latinNames = isIdCard ? [] : [`姓 ${userInfo.lastName}`, `名 ${userInfo.firstName}`];
    const { role } = await this.overlays.alert({
      title: this.question,
      message: [`姓名 ${userInfo.fullName}`, ...latinNames, `${choseCardName} ${userInfo.idNo}`].join('\n'),
      buttons: [
        { text: '返回修改', role: 'cancel' },
        { text: '确认正确', role: 'ok' },
      ],
      backdropDismiss: false,
    }).closed;
    return role === 'ok';
  }
}
