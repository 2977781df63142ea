/*
 * Shows a menu of company settings as a block of tiles and a block of rows, under the company's
 * name. Both blocks are drawn from arrays whose entries carry a page handle, and a click hands
 * that handle to `itemSelected`, which pushes the page. The company is loaded again whenever the
 * page is entered.
 */
import { Component, inject } from '@angular/core';
import { type AnyPageHandle, PageStack } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { invoiceTitlePage } from '@pages/trip/expenses/pages';
import { LoadedRecord } from '@shared/loaded-record';
import { TitleBarComponent } from '@ui/title-bar.component';
import { accordHotelPage, departmentPage, setApprovePage, staffMapPage, travelPolicyIndexPage } from '../pages';

/** The menu for owners and administrators. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header [heading]="company.value?.name ?? '企业管理'" />
    <ion-content>
      <section class="cf-card cf-tiles">
        @for (tile of tiles; track tile) {
          <button type="button" (click)="itemSelected(tile.page)"><i [class]="tile.icon"></i>{{ tile.text }}</button>
        }
      </section>
      <section class="cf-card">
        @for (row of rows; track row) {
          <button type="button" class="cf-row" (click)="itemSelected(row.page)">
            <i [class]="row.icon"></i>
            <span class="main">{{ row.text }}</span>
            <i class="icon-drop-right"></i>
          </button>
        }
      </section>
    </ion-content>
  `,
  styles: `
    .cf-tiles {
      --columns: 2;
      display: grid;

      > button {
        padding-block: var(--cf-gap-l);
        font-size: var(--cf-size-text);
      }
    }
  `,
})
export class ManageIndexPage extends PageBase {
  private readonly stack = inject(PageStack);

  /**
   * Only the title depends on this record. The menu can be used while it loads or if it fails, and
   * the title then shows a fixed text.
   */
  protected readonly company = new LoadedRecord(async () => (await currentMember()).company);
  /**
   * Shown in this order. Each entry must name a page that can be opened without parameters,
   * because `itemSelected` passes none.
   */
  protected readonly tiles = [
    { text: '差旅标准', icon: 'icon-stander', page: travelPolicyIndexPage },
    { text: '员工管理', icon: 'icon-customer-management', page: departmentPage },
    { text: '员工分布', icon: 'icon-regional-grouping', page: staffMapPage },
  ];
  /**
   * These differ from the tiles only in layout and share their click handler, so an entry can move
   * between the two arrays unchanged.
   */
  protected readonly rows = [
    { text: '审批设置', icon: 'icon-approval', page: setApprovePage },
    { text: '协议酒店', icon: 'icon-hotel', page: accordHotelPage },
    { text: '发票抬头', icon: 'icon-order', page: invoiceTitlePage },
  ];

  pageWillEnter(): void {
    void this.company.reload();
  }

  itemSelected(page: AnyPageHandle): void {
    void this.stack.push(page);
  }
}
