import { Component, inject, viewChild } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { EPageType, type TripDetailInvoice, type TripPlan } from '@models/trip';
import { TpDetailComponent, countFailed, markRead } from '@pages/trip/detail';
import { TpHeaderComponent } from '@pages/trip/list';
import { errorText } from '@shared/error-text';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { WayHome } from '@widgets/way-home';
import { makeExpensePage } from '../pages';

/** A trip with buttons for the invoices of its items. Only links open this page. */
@Component({
  selector: 'make-expense',
  imports: [IonContent, PageStateComponent, TitleBarComponent, TpDetailComponent, TpHeaderComponent],
  template: `
    <ion-header heading="行程详情" [ownBack]="home.isNeeded" backText="首页" (back)="home.go()" />
    <ion-content>
      @if (notPassInvoice) {
        <p class="cf-notice warn" role="status"><i class="icon-alert"></i>{{ notPassInvoice }} 张票据审核未通过</p>
      }
      <tp-header [tripPlan]="trip.value" [view]="view" />
      <tp-detail [tripPlan]="trip.value" [showUploader]="true" [isTripPlanList]="view" />
      <page-state [state]="trip.state" [error]="trip.error" emptyText="该行程不存在" (retry)="trip.retry()" />
    </ion-content>
  `,
})
export class MakeExpensePage extends PageBase {
  private readonly tripId = pageParams(makeExpensePage).tripId;
  private readonly msgbox = inject(MsgboxService);
  private readonly toastFailure = { failed: (error: unknown) => this.msgbox.log(errorText(error)) };
  private readonly header = viewChild(TpHeaderComponent);
  private readonly details = viewChild(TpDetailComponent);

  protected readonly home = new WayHome();
  protected readonly view = EPageType.INVOICE;
  protected readonly trip = new LoadedRecord(() => ModelRegistry.tripPlan.get(this.tripId), this.toastFailure);
  private readonly invoices = new LoadedRecord(() => this.invoicesOf(this.trip.value!), this.toastFailure);

  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    const shown = this.trip.value;
    await this.trip.reload();
    // When the user returns, the plan is the same object, so the components don't load again by themselves.
    if (shown) void Promise.all([this.header()?.tripInit(), this.details()?.initTripPlan()]);
    const { value, error } = this.trip;
    if (value) void Promise.all([markRead(value), this.invoices.reload()]);
    else if (!error) this.msgbox.log('该行程不存在');
    return !!value;
  }

  protected get notPassInvoice(): number {
    return countFailed(this.invoices.value);
  }

  private async invoicesOf(plan: TripPlan): Promise<(TripDetailInvoice | null)[]> {
    const details = (await (await plan.getTripDetails()).rest()).filter((detail) => !!detail);
    return (await Promise.all(details.map((detail) => detail.getInvoices()))).flat();
  }
}
