import { Component, type OnChanges, viewChild } from '@angular/core';
import { ModelRegistry, type Pager } from '@api/model';
import { pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { EPageType, type TripDetailInvoice, type TripPlan } from '@models/trip';
import { TpDetailComponent, countFailed, markRead } from '@pages/trip/detail';
import { TpHeaderComponent } from '@pages/trip/list';
import { Watch } from '@shared/watch';
import { TitleBarComponent } from '@ui/title-bar.component';
import { WayHome } from '@widgets/way-home';
import { makeExpensePage } from '../pages';

/** A trip with the ways to the invoices of its items, and how many of them have failed the audit. Links open it. */
@Component({
  selector: 'make-expense',
  imports: [IonContent, TitleBarComponent, TpDetailComponent, TpHeaderComponent],
  template: `
    <ion-header heading="行程详情" [ownBack]="home.isNeeded" backText="首页" (back)="home.go()" />
    <ion-content>
      @if (notPassInvoice) {
        <p class="cf-notice warn" role="status"><i class="icon-alert"></i>{{ notPassInvoice }} 张票据审核未通过</p>
      }
      <tp-header [tripPlan]="tripPlan" />
      <tp-detail [tripPlan]="tripPlan" [showUploader]="true" [isTripPlanList]="view" />
    </ion-content>
  `,
})
export class MakeExpensePage extends PageBase implements OnChanges {
  private readonly tripId = pageParams(makeExpensePage).tripId;
  private readonly header = viewChild(TpHeaderComponent);
  private readonly details = viewChild(TpDetailComponent);
  private recount?: ReturnType<typeof setTimeout>;

  protected readonly home = new WayHome();
  protected readonly view = EPageType.INVOICE;
  protected tripPlan?: TripPlan;
  protected notPassInvoice = 0;
  /** The first page of invoices of each detail. */
  @Watch() invoice_list?: Pager<TripDetailInvoice>[];

  override async pageCanEnter(): Promise<boolean> {
    return (await super.pageCanEnter()) && this.tripInit();
  }

  private async tripInit(): Promise<boolean> {
    const plan = await ModelRegistry.tripPlan.get(this.tripId);
    if (!plan) return false;
    await markRead(plan);
    const details = (await plan.getTripDetails()).filter((detail) => !!detail);
    this.invoice_list = await Promise.all(details.map((detail) => detail.getInvoices()));

    // After a return the store gives the same plan object, which is no news to the widgets.
    if (plan === this.tripPlan) void Promise.all([this.header()?.tripInit(), this.details()?.initTripPlan()]);
    this.tripPlan = plan;
    return true;
  }

  ngOnChanges(): void {
    this.update_notPassInvoice();
  }

  private update_notPassInvoice(): void {
    clearTimeout(this.recount);
    this.recount = setTimeout(() => (this.notPassInvoice = countFailed(this.invoice_list?.flat())), 100);
  }
}
