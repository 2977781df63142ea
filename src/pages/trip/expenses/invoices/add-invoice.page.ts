import { Component, DestroyRef, inject } from '@angular/core';
import { resolveRelativeUrl } from '@api/image-url';
import { getAuthDataStr } from '@api/signature';
import { type Outcome, PageStack, Tap, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { invoiceAdded, invoiceMoneyChanged } from '@app/services/trip-topics';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { errorText } from '@shared/error-text';
import { LoadedRecord } from '@shared/loaded-record';
import { urlPath } from '@shared/url-path';
import { Work } from '@shared/work';
import { confirmed } from '@ui/confirmed';
import { PageStateComponent } from '@ui/page-state.component';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { SlidesComponent } from '@ui/slides/slides.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { addInvoiceButtonPage, addInvoicePage, imgTemplatePage, selectSupplierPage } from '../pages';
import { ordersRelated } from '../topics';
import { InvoiceCardComponent } from './invoice-card.component';
import { editProblem, entryProblem } from './invoice-draft';
import { InvoiceFormComponent } from './invoice-form.component';
import { type InvoiceEdit, InvoiceForms } from './invoice-forms';
import { mayAdd, mayChange, paidPersonally } from './invoice-rules';
import { type Claim, InvoicesService } from './invoices.service';

/** The invoices for one item of a trip, each on a slide. */
@Component({
  selector: 'add-invoice',
  imports: [
    InvoiceCardComponent,
    InvoiceFormComponent,
    IonButton,
    IonButtons,
    IonContent,
    MoneyPipe,
    PageStateComponent,
    SlidesComponent,
    TitleBarComponent,
  ],
  templateUrl: './add-invoice.page.html',
  styleUrl: './add-invoice.page.scss',
})
export class AddInvoicePage extends PageBase {
  private readonly detailId = pageParams(addInvoicePage).detailId;
  private readonly stack = inject(PageStack);
  private readonly service = inject(InvoicesService);
  private readonly msgbox = inject(MsgboxService);
  private readonly authDataStr = getAuthDataStr();

  protected readonly uploadUrl = `/upload/ajax-upload-file?type=image&auth=${this.authDataStr}`;
  private isOpened = false;
  protected readonly claim = new LoadedRecord<Claim>(() => this.service.claimOf(this.detailId, this.isOpened), {
    // An open page without data shows the error itself, so it needs no toast.
    failed: (error) => (this.claim.value || !this.isOpened) && this.msgbox.log(errorText(error)),
  });
  protected readonly forms = new InvoiceForms();
  protected readonly saving = new Tap({ overlay: '保存中' });
  private readonly asking = new Tap();
  private readonly deleting = new Tap({ overlay: '删除中' });
  /**
   * After a timeout, an alert leads the user to the reloaded list, which shows whether the invoice was added or
   * deleted.
   */
  private readonly outcome: Outcome = { at: '票据列表', open: () => this.showList() };
  protected readonly rules = { mayAdd, mayChange, paidPersonally };
  /** True while the form for a new invoice is closed. */
  protected select_menu = true;
  protected currentIndex = 0;

  constructor() {
    super();
    this.bus.subscribe(ordersRelated, (id) => id === this.detailId && this.showAdded(), inject(DestroyRef));
  }

  /** The page loads only once. After that, only changes to invoices load the list again. */
  override async pageCanEnter(): Promise<boolean> {
    return (await super.pageCanEnter()) && (this.isOpened || this.initPage());
  }

  private async initPage(): Promise<boolean> {
    await this.claim.reload();
    return (this.isOpened = !!this.claim.value);
  }

  /** The remark on the visible invoice. An open form for a new invoice is the first slide. */
  protected get auditRemark(): string | null | undefined {
    return this.claim.value?.invoices[this.currentIndex - (this.select_menu ? 0 : 1)]?.auditRemark;
  }

  protected imgUrl({ pictureFileId }: TripDetailInvoice): string | undefined {
    if (!pictureFileId) return undefined;
    const path = urlPath`/trip-detail/${this.detailId}/invoice/${pictureFileId}`;
    return `${resolveRelativeUrl(`${path}`)}?authstr=${this.authDataStr}`;
  }

  imgView(imgUrl: string): void {
    this.overlays.modal(imgTemplatePage, { imgUrl }, { label: '票据图片' });
  }

  addInvoice(): void {
    this.select_menu = false;
    this.currentIndex = 0;
  }

  async showAddButton(at: Event): Promise<void> {
    const { select_menu, detailId } = this;
    const { data } = await this.overlays.popover(addInvoiceButtonPage, { select_menu, detailId }, at).closed;
    if (data === false) this.addInvoice();
  }

  linkOthers(): void {
    void this.stack.push(selectSupplierPage, { staff: this.claim.value?.currentStaff, detailId: this.detailId });
  }

  backToChooese(): void {
    void this.stack.pop();
  }

  async createInvoice(claim: Claim, form: InvoiceFormComponent): Promise<void> {
    const { forms } = this;
    const problem = entryProblem(forms.newInvoice);
    if (problem) return this.msgbox.log(problem);
    if (!(await form.isReady())) return;
    const isAsSent = forms.unchangedCheck(forms.newInvoice);
    const enter = async () => {
      const invoice = await this.service.create(claim, forms.newInvoice);
      // The new invoice appears at once, even if the list loads slowly.
      claim.invoices = [invoice, ...claim.invoices];
      if (isAsSent()) {
        this.select_menu = true;
        forms.endEntry();
      }
      await this.showLate();
    };
    if (await this.saving.run(enter, { outcome: this.outcome })) await this.showAdded();
  }

  async saveChanges(
    invoice: TripDetailInvoice,
    { draft, changes }: InvoiceEdit,
    form: InvoiceFormComponent,
  ): Promise<void> {
    const problem = editProblem(draft);
    if (problem) return this.msgbox.log(problem);
    if (!(await form.isReady())) return;
    const isAsSent = this.forms.unchangedCheck(draft);
    const save = async () => {
      await changes.save(draft, (values) => this.service.change(invoice, values));
      if (isAsSent()) this.forms.endEdit(invoice);
      await this.claim.reload();
      this.bus.publish(invoiceMoneyChanged);
    };
    await this.saving.run(save);
  }

  cancelChanges(invoice: TripDetailInvoice): void {
    this.forms.endEdit(invoice);
  }

  async deleteInvoice(invoice: TripDetailInvoice): Promise<void> {
    await this.asking.run(async () => {
      if (!(await confirmed(this.overlays, { title: '提示', message: '删除操作无法恢复，确认删除？' }))) return;
      const remove = async () => {
        await invoice.destroy();
        const claim = this.claim.value;
        if (claim) claim.invoices = claim.invoices.filter((each) => each !== invoice);
        await this.showLate();
        // Return false, so the app still warns before a reload discards the form for a new invoice.
        return false;
      };
      if (!(await this.deleting.run(remove, { outcome: this.outcome }))) return;
      await this.claim.reload();
      this.bus.publish(invoiceAdded);
    });
  }

  /** Hides the form for a new invoice, but keeps its data, because the user may have to send it again. */
  private showList(): Promise<void> {
    this.select_menu = true;
    // The old list lacks the new invoice, so the user would think that saving failed.
    this.claim.forget();
    return this.showAdded();
  }

  /** If the answer comes after the timeout, the user may already see the old list, so it loads again. */
  private async showLate(): Promise<void> {
    if (Work.current?.isOver) await this.showAdded();
  }

  private async showAdded(): Promise<void> {
    await this.claim.reload();
    this.bus.publish(invoiceAdded);
    this.bus.publish(invoiceMoneyChanged);
  }
}
