// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { ModelsService } from '@models/models.service';
import { EPlanStatus } from '@models/trip/trip.enums';
import { TpHeaderComponent } from '@pages/trip/list';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { TpDetailComponent } from '../destinations/tp-detail.component';
import { tripDetailPage } from '../pages';

/**
 * The `Record` type demands a text for each status, so a new member of `EPlanStatus` doesn't
 * compile until it has a label.
 */
const labels: Record<EPlanStatus, string> = {
  [EPlanStatus.WAIT_RESERVE]: '待预订',
  [EPlanStatus.NO_BUDGET]: '没有预算',
  [EPlanStatus.RESERVED]: '已预订',
  [EPlanStatus.EXPIRED]: '已失效',
  [EPlanStatus.COMPLETE]: '已完成',
  [EPlanStatus.CANCEL]: '已撤销',
};

/** A read-only view of a trip plan. */
@Component({
  imports: [IonContent, IonFooter, PageStateComponent, TitleBarComponent, TpDetailComponent, TpHeaderComponent],
  template: `
    <ion-header heading="行程详情" />
    <ion-content>
      @if (tripPlan.value; as plan) {
        <tp-header [tripPlan]="plan" />
        <tp-detail [tripPlan]="plan" [showUploader]="true" />
      }
      <page-state
        [state]="tripPlan.state"
        [error]="tripPlan.error"
        emptyText="行程单不存在"
        (retry)="tripPlan.retry()"
      />
    </ion-content>
    @if (tripPlan.value; as plan) {
      <ion-footer class="cf-actions">
        <b>{{ labels[plan.status] }}</b>
        @if (plan.status === CANCEL) {
          <span class="cf-soft">{{ plan.cancelRemark }}</span>
        }
      </ion-footer>
    }
  `,
  styles: `
    ion-footer {
      justify-content: center;
      min-height: 56px;
      overflow-wrap: anywhere;
    }
    b {
      flex: none;
    }
  `,
})
export class TripDetailPage implements PageHooks {
  private readonly models = inject(ModelsService);
  /**
   * Read once, when the page is created. Later loads use the same id.
   */
  private readonly tripId = pageParams(tripDetailPage).id;

  /**
   * Feeds the header, the items and the footer. The template gives `tp-detail` no
   * `isTripPlanList`, so its view is NaN: it loads no bookings, and `takesInvoices` is false in
   * spite of `showUploader`.
   */
  protected readonly tripPlan = new LoadedRecord(() => this.models.tripPlan.get(this.tripId));
  /**
   * The template sees only members of the class, so the constant needs this field.
   */
  protected readonly labels = labels;
  /**
   * Lets the footer show the remark about the cancellation for this status alone.
   */
  protected readonly CANCEL = EPlanStatus.CANCEL;

  /**
   * Loads on every entry and not just on creation, so a status that changed while another page was
   * open shows up in the footer. There is no other first load.
   */
  pageWillEnter(): void {
    void this.tripPlan.reload();
  }
}
