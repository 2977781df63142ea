import { Component, DestroyRef, computed, inject, input, output, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { DatePicker, Overlays } from '@app/navigation';
import { type ETripType, isJourney } from '@models/trip/trip.enums';
import { now } from '@shared/dates';
import { type Labels } from '@shared/labels';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { FileUploadComponent, type UploadResult, previewUrl } from '@widgets/file-upload/file-upload.component';
import { invoiceChoicePage } from '../pages';
import { type InvoiceDraft, filterAmount } from './invoice-draft';
import { InvoiceClass, feesOfClass, feesOfDetail } from './invoice-rules';

/** The form for a new or changed invoice. The page checks and saves `draft`. */
@Component({
  selector: 'invoice-form',
  imports: [AntCalendarInputComponent, FileUploadComponent, FormsModule],
  templateUrl: './invoice-form.component.html',
  styleUrl: './invoice-form.component.scss',
})
export class InvoiceFormComponent {
  readonly draft = input.required<InvoiceDraft>();
  /** The type of the trip item that the invoice belongs to. */
  readonly itemType = input.required<ETripType>();
  readonly uploadUrl = input.required<string>();
  /** Of uploaded pictures, in pixels. */
  readonly maxHeight = input.required<number>();
  readonly busy = input(false);
  readonly cancelled = output();
  readonly confirmed = output();

  private readonly overlays = inject(Overlays);
  private readonly dates = inject(DatePicker);
  private readonly life = inject(DestroyRef);
  private readonly uploader = viewChild.required(FileUploadComponent);

  /** Whether the form has a choice between flight and train. */
  protected readonly hasClass = computed(() => isJourney(this.itemType()));

  private get fees(): Labels {
    return this.draft().fees ?? feesOfDetail(this.itemType());
  }

  protected get className(): string | undefined {
    return InvoiceClass[this.draft().classType ?? 0];
  }

  protected get feeName(): string | undefined {
    return this.fees[this.draft().type ?? 0];
  }

  protected amountTyped(field: HTMLInputElement): void {
    const amount = filterAmount(field.value);
    // Setting the same text again would move the cursor.
    if (amount !== field.value) field.value = amount;
    this.draft().totalMoney = amount;
  }

  protected readonly uploaded = ({ ret, errMsg, fileId: [fileId], tempFiles }: UploadResult): void => {
    // The user may have closed the form during the upload.
    if (this.life.destroyed) return;
    if (ret) this.overlays.alert({ title: '错误', message: errMsg, buttons: ['确定'] });
    else this.draft().picture = { fileId, previewUrl: previewUrl(tempFiles[fileId]) };
  };

  /** Waits for a running upload. False if the upload has failed or the form was closed. */
  async isReady(): Promise<boolean> {
    return (await this.uploader().allStored()) && !this.life.destroyed;
  }

  async ClassChange(at: Event): Promise<void> {
    const draft = this.draft();
    const classType = await this.choose('分类', InvoiceClass, draft.classType, at);
    if (!classType) return;
    const fees = feesOfClass(classType);
    // Only the type is saved, so the class changes only together with a type that belongs to it.
    if (draft.type && !(draft.type in fees)) {
      const type = await this.choose('类型', fees, undefined, at);
      if (!type) return;
      draft.type = type;
    }
    Object.assign(draft, { classType, fees });
  }

  async chooseFee(at: Event): Promise<void> {
    const draft = this.draft();
    draft.type = (await this.choose('类型', this.fees, draft.type, at)) ?? draft.type;
  }

  /** An empty date becomes today, even if the user chooses none. */
  async openDate(): Promise<void> {
    const draft = this.draft();
    const date = (draft.invoiceDateTime ??= now().toDate());
    draft.invoiceDateTime = (await this.dates.pick({ title: '发票日期', date, max: now() })) ?? date;
  }

  private async choose(label: string, choices: Labels, chosen: number | undefined, at: Event) {
    return (await this.overlays.popover(invoiceChoicePage, { label, choices, chosen }, at).closed).data;
  }
}
