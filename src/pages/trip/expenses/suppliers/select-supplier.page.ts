import { Component, inject } from '@angular/core';
import { getImageUrl } from '@api/image-url';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { bindSupplierPage, selectSupplierPage, thirdPartyOrdersPage } from '../pages';
import { SuppliersService } from './suppliers.service';

/** The user chooses an external supplier. If the user has no login stored for this supplier, a dialog asks for one. */
@Component({
  selector: 'select-supplier',
  imports: [IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="关联订单" />
    <ion-content>
      <section class="cf-card">
        @for (row of suppliers.value; track row.supplier.id) {
          <button type="button" class="cf-row" (click)="queryOrders(row.supplier.id)">
            <span class="main">
              @if (row.supplier.logo; as logo) {
                <img [src]="getImageUrl(logo)" [alt]="row.supplier.name" />
              }
            </span>
            <span class="cf-tag" [class]="row.isBind ? 'done' : 'off'">{{ row.isBind ? '已绑定' : '未绑定' }}</span>
            <i class="icon-drop-right"></i>
          </button>
        }
      </section>
      <page-state
        [state]="suppliers.state"
        [error]="suppliers.error"
        emptyText="暂无可关联的供应商"
        (retry)="suppliers.retry()"
      />
    </ion-content>
  `,
  styles: `
    img {
      display: block;
      max-width: 100%;
      height: 2.25rem;
      object-fit: contain;
    }
  `,
})
export class SelectSupplierPage extends PageBase {
  private readonly detailId = pageParams(selectSupplierPage).detailId;
  private readonly stack = inject(PageStack);
  private readonly service = inject(SuppliersService);
  private readonly dialogs = inject(ModalDlgService);
  private readonly msgbox = inject(MsgboxService);
  private readonly choosing = new Tap();

  protected readonly getImageUrl = getImageUrl;
  protected readonly suppliers = new LoadedRecord(() => this.service.withBindings());

  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    await this.suppliers.reload();
    return true;
  }

  /** The user may have entered a login on another device, so check again. */
  async queryOrders(id: string): Promise<void> {
    await this.choosing.open(async () => {
      const { staff } = await currentMember();
      if (await staff.getOneStaffSupplierInfo({ supplierId: id })) {
        await this.stack.push(thirdPartyOrdersPage, { detailId: this.detailId, id });
        return;
      }
      const result = await this.dialogs.createDialog({ page: bindSupplierPage, scope: { id: { id } } });
      void this.suppliers.reload();
      if (result === 'bind') this.msgbox.log('绑定成功');
    });
  }
}
