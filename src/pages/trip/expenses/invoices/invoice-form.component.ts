import { Component, DestroyRef, inject, input, output, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { DatePicker, Overlays } from '@app/navigation';
import { InvoiceFeeTypeNames } from '@models/trip/invoice.enums';
import { now } from '@shared/dates';
import { type Labels } from '@shared/labels';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { FileUploadComponent, type UploadResult, previewUrl } from '@widgets/file-upload/file-upload.component';
import { invoiceChoicePage } from '../pages';
import { type InvoiceDraft, filterAmount } from './invoice-draft';
import { type InvoiceForms } from './invoice-forms';
import { InvoiceClass, feesOfClass } from './invoice-rules';

/** The fields of a new or a changed invoice. It fills in its draft; checking and saving are the page's. */
@Component({
  selector: 'invoice-form',
  imports: [AntCalendarInputComponent, FileUploadComponent, FormsModule],
  templateUrl: './invoice-form.component.html',
  styleUrl: './invoice-form.component.scss',
})
export class InvoiceFormComponent {
  readonly draft = input.required<InvoiceDraft>();
  readonly forms = input.required<InvoiceForms>();
  /** Asks whether it was a flight or a train. */
  readonly hasClass = input(false);
  readonly uploadUrl = input.required<string>();
  /** Of the uploaded picture, in pixels. */
  readonly maxHeight = input.required<number>();
  readonly busy = input(false);
  readonly cancelled = output();
  readonly confirmed = output();

  private readonly overlays = inject(Overlays);
  private readonly dates = inject(DatePicker);
  private readonly life = inject(DestroyRef);
  private readonly uploader = viewChild.required(FileUploadComponent);

  protected get className(): string | undefined {
    return InvoiceClass[this.draft().classType ?? 0];
  }

  /** A kind stays chosen when the list changes, and then goes by its full name. */
  protected get feeName(): string | undefined {
    const { type = 0 } = this.draft();
    return this.forms().InvoiceFeeTypeNames[type] ?? InvoiceFeeTypeNames[type];
  }

  protected amountTyped(field: HTMLInputElement): void {
    const amount = filterAmount(field.value);
    // Writing the same text would move the cursor.
    if (amount !== field.value) field.value = amount;
    this.draft().totalMoney = amount;
  }

  protected readonly uploaded = ({ ret, errMsg, fileId: [fileId], tempFiles }: UploadResult): void => {
    // A picture that comes after its form was closed is none for the next one.
    if (this.life.destroyed) return;
    if (ret) this.overlays.alert({ title: '错误', message: errMsg, buttons: ['确定'] });
    else this.draft().picture = { fileId, previewUrl: previewUrl(tempFiles[fileId]) };
  };

  /** Waits for a picture that is on its way. Resolves with whether the invoice can be saved as it stands here. */
  async isReady(): Promise<boolean> {
    return (await this.uploader().allStored()) && !this.life.destroyed;
  }

  async ClassChange(at: Event): Promise<void> {
    const draft = this.draft();
    const classType = await this.choose('分类', InvoiceClass, draft.classType, at);
    if (!classType) return;
    draft.classType = classType;
    this.forms().InvoiceFeeTypeNames = feesOfClass(classType);
  }

  async chooseFee(at: Event): Promise<void> {
    const draft = this.draft();
    draft.type = (await this.choose('类型', this.forms().InvoiceFeeTypeNames, draft.type, at)) ?? draft.type;
  }

  /** An empty field takes today, and keeps it when the calendar is given up. */
  async openDate(): Promise<void> {
    const draft = this.draft();
    const date = (draft.invoiceDateTime ??= now().toDate());
    draft.invoiceDateTime = (await this.dates.pick({ title: '发票日期', date, max: this.forms().nowDate })) ?? date;
  }

  private async choose(label: string, choices: Labels, chosen: number | undefined, at: Event) {
    return (await this.overlays.popover(invoiceChoicePage, { label, choices, chosen }, at).closed).data;
  }
}
