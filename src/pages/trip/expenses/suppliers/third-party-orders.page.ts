import { Component, inject } from '@angular/core';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type SupplierOrder } from '@models/staff/supplier-order';
import { EInvoiceFeeTypes, EPayType } from '@models/trip/invoice.enums';
import { errorText } from '@shared/error-text';
import { type Labels } from '@shared/labels';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { CurrencyIntPipe } from '@ui/pipes/numbers.pipes';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { addInvoicePage, thirdPartyOrdersPage } from '../pages';
import { ordersRelated } from '../topics';

/** Orders from an external supplier, which the user turns into invoices for a trip item. */
@Component({
  selector: 'third-party-orders',
  imports: [CurrencyIntPipe, IonButton, IonButtons, IonContent, PageStateComponent, TimePipe, TitleBarComponent],
  templateUrl: './third-party-orders.page.html',
  styleUrl: './third-party-orders.page.scss',
})
export class ThirdPartyOrdersPage extends PageBase {
  private readonly params = pageParams(thirdPartyOrdersPage);
  private readonly stack = inject(PageStack);
  private readonly msgbox = inject(MsgboxService);
  private readonly relating = new Tap({
    overlay: '关联中',
    outcome: { at: '票据列表', open: () => this.showInvoices() },
  });
  private readonly originOrders = new LoadedRecord(() => this.ordersThere(), {
    failed: (error) => this.msgbox.log(errorText(error)),
  });

  protected readonly HOTEL = EInvoiceFeeTypes.HOTEL;
  protected readonly vehicles: Labels = {
    [EInvoiceFeeTypes.PLANE_TICKET]: 'icon-plane',
    [EInvoiceFeeTypes.TRAIN_TICKET]: 'icon-train',
  };
  protected readonly payers: Labels = {
    [EPayType.COMPANY_PAY]: '公司账户支付',
    [EPayType.PERSONAL_PAY]: '个人账户支付',
  };
  /** Whether the tab 已关联 is open. */
  protected orderBinded = false;
  /** The selected orders of both tabs. */
  protected readonly checked = new Set<SupplierOrder>();

  protected get orders(): SupplierOrder[] {
    return this.originOrders.value?.filter(({ isBind }) => !!isBind === this.orderBinded) ?? [];
  }

  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    if (!this.originOrders.value) await this.originOrders.reload();
    return !!this.originOrders.value;
  }

  private async ordersThere(): Promise<SupplierOrder[]> {
    const { staff } = await currentMember();
    return staff.getOrders({ supplierId: this.params.id });
  }

  changeChecked(order: SupplierOrder): void {
    if (!this.checked.delete(order)) this.checked.add(order);
  }

  async selectOrders(): Promise<void> {
    await this.relating.run(async () => {
      const { detailId, id: supplierId } = this.params;
      const orderIds = this.originOrders.value?.filter((order) => this.checked.has(order)).map(({ id }) => id) ?? [];
      const { staff } = await currentMember();
      const { success, failed } = await staff.relateOrders({ detailId, orderIds, supplierId });
      if (success.length) this.bus.publish(ordersRelated, detailId);
      if (!failed.length) {
        this.msgbox.log('关联成功');
        await this.stack.popTo(addInvoicePage);
        return;
      }
      const message = `${success.length}条关联成功,\n${failed.length}条关联失败`;
      this.overlays.alert({ title: '提示', message, buttons: ['确定'] });
    });
  }

  private showInvoices(): Promise<boolean> {
    this.bus.publish(ordersRelated, this.params.detailId);
    return this.stack.popTo(addInvoicePage);
  }
}
