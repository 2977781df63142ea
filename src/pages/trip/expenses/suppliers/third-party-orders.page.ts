import { Component, inject } from '@angular/core';
import { PagePlace, Tap, pageParams } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type SupplierOrder } from '@models/staff/supplier-order';
import { EInvoiceFeeTypes, EPayType } from '@models/trip/invoice.enums';
import { type Labels } from '@shared/labels';
import { PageStateComponent } from '@ui/page-state.component';
import { CurrencyIntPipe } from '@ui/pipes/numbers.pipes';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { thirdPartyOrdersPage } from '../pages';
import { ordersRelated } from '../topics';

/** The user's orders at an outside supplier. Those that are ticked become invoices of an item of a trip. */
@Component({
  selector: 'third-party-orders',
  imports: [CurrencyIntPipe, IonButton, IonButtons, IonContent, PageStateComponent, TimePipe, TitleBarComponent],
  templateUrl: './third-party-orders.page.html',
  styleUrl: './third-party-orders.page.scss',
})
export class ThirdPartyOrdersPage extends PageBase {
  private readonly params = pageParams(thirdPartyOrdersPage);
  private readonly place = inject(PagePlace);
  private readonly msgbox = inject(MsgboxService);
  private readonly opening = new Tap({ overlay: '正在跳转...' });
  private readonly relating = new Tap({ failure: '' });
  private originOrders?: SupplierOrder[];

  protected readonly HOTEL = EInvoiceFeeTypes.HOTEL;
  protected readonly vehicles: Labels = {
    [EInvoiceFeeTypes.PLANE_TICKET]: 'icon-plane',
    [EInvoiceFeeTypes.TRAIN_TICKET]: 'icon-train',
  };
  protected readonly payers: Labels = {
    [EPayType.COMPANY_PAY]: '公司账户支付',
    [EPayType.PERSONAL_PAY]: '个人账户支付',
  };
  /** Whether the tab of the related orders is shown. */
  protected orderBinded = false;
  /** Of both tabs. */
  protected readonly checked = new Set<SupplierOrder>();

  protected get orders(): SupplierOrder[] {
    return this.originOrders?.filter(({ isBind }) => !!isBind === this.orderBinded) ?? [];
  }

  override async pageCanEnter(): Promise<boolean> {
    return (await super.pageCanEnter()) && (!!this.originOrders || this.opening.run(() => this.initPage()));
  }

  private async initPage(): Promise<void> {
    const { staff } = await currentMember();
    this.originOrders = await staff.getOrders({ supplierId: this.params.id });
  }

  changeChecked(order: SupplierOrder): void {
    if (!this.checked.delete(order)) this.checked.add(order);
  }

  async selectOrders(): Promise<void> {
    await this.relating.run(async () => {
      const { detailId, id: supplierId } = this.params;
      const orderIds = this.originOrders?.filter((order) => this.checked.has(order)).map(({ id }) => id) ?? [];
      const { staff } = await currentMember();
      const { success, failed } = await staff.relateOrders({ detailId, orderIds, supplierId });
      if (success.length) this.bus.publish(ordersRelated, detailId);
      if (!failed.length) return this.finish();
      const message = `${success.length}条关联成功,\n${failed.length}条关联失败`;
      this.overlays.alert({ title: '提示', message, buttons: ['确定'] });
    });
  }

  /** The choice of suppliers goes with this page, unless the user has gone back meanwhile. */
  private async finish(): Promise<void> {
    this.msgbox.log('关联成功');
    const { stack, index } = this.place;
    if (index > 0) await stack.remove(index - 1, 2, { animated: false });
  }
}
