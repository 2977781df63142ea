import { Component, inject } from '@angular/core';
import { ModalRef, PageStack, pageParams } from '@app/navigation';
import { Staff } from '@models/staff/staff';
import { LoadedRecord } from '@shared/loaded-record';
import { addInvoiceButtonPage, selectSupplierPage } from '../pages';

/** The user chooses whether to add an invoice by hand or from an order with an external supplier. */
@Component({
  selector: 'add-invoice-button',
  template: `
    <button type="button" class="cf-row" (click)="addInvoice()"><i class="icon-add"></i>手动添加</button>
    <button type="button" class="cf-row" (click)="linkOthers()"><i class="icon-attach"></i>关联订单</button>
  `,
})
export class AddInvoiceButtonPage {
  private readonly detailId = pageParams(addInvoiceButtonPage).detailId;
  private readonly popover = inject<ModalRef<boolean>>(ModalRef);
  private readonly stack = inject(PageStack);
  private readonly staff = new LoadedRecord(() => Staff.getCurrent());

  constructor() {
    void this.staff.reload();
  }

  addInvoice(): void {
    void this.popover.close(false);
  }

  linkOthers(): void {
    void this.stack.push(selectSupplierPage, { staff: this.staff.value, detailId: this.detailId });
    void this.popover.close();
  }
}
