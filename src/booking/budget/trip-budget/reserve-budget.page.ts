// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { ModalRef } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { daysBetween } from '@shared/dates';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ETripType } from '../../core/booking.enums';
import { type DetailBudget } from '../../core/host-callbacks';
import { BudgetOverviewComponent } from './budget-overview.component';

const tripPlan = { budget: 1000 };
/**
 * Every entry has the fields of both a journey and a stay, so all have one type. `budgetOf` picks
 * the fields that suit the entry.
 */
const tripDetails = [ETripType.OUT_TRIP, ETripType.BACK_TRIP, ETripType.HOTEL, ETripType.SUBSIDY].map((type) => ({
  type,
  city: '杭州',
  budget: '1000',
  checkInDate: '2018-8-10',
  checkOutDate: '2018-9-10',
  deptCityObj: { name: '上海' },
  arrivalCityObj: { name: '北京' },
}));

/** The budget page with made-up budgets. */
@Component({
  selector: 'reserve-budget',
  imports: [BudgetOverviewComponent, IonContent, IonFooter, TitleBarComponent],
  template: `
    <ion-header heading="预算" />
    <ion-content><budget-overview [budgets]="budgets" /></ion-content>
    <ion-footer class="cf-actions">
      <button type="button" class="cf-button" (click)="dismiss()">我知道了</button>
    </ion-footer>
  `,
})
export class ReserveBudgetPage {
  private readonly modal = inject(ModalRef);

  /**
   * The allowance entry has to be filtered out first, because `budgetOf` would turn it into a
   * return journey. Without `travellerNum`, the title is 总预算.
   */
  protected readonly budgets = {
    totalPrice: tripPlan.budget,
    budgetList: tripDetails.filter(({ type }) => type !== ETripType.SUBSIDY).map(budgetOf),
  };

  dismiss(): void {
    void this.modal.close();
  }
}

function budgetOf(detail: (typeof tripDetails)[number]): DetailBudget {
  const price = Number(detail.budget);
  if (detail.type === ETripType.HOTEL) {
    // For 31 days, 1000 / 31 is 32.258…, which `shownBudgets` later rounds to 32.26. A stay of one
    // day gets an empty text, and the overview then shows no price per day.
    const days = daysBetween(detail.checkInDate, detail.checkOutDate);
    return { type: 'HOTEL', detailId: '', price, cityName: detail.city, dayPrice: days > 1 ? `${price / days}` : '' };
  }
  // Any type that is neither a hotel nor the outward journey ends up as BACKTRIP. The empty
  // `detailId` does no harm here, since the page passes no `over` to match it with.
  return {
    type: detail.type === ETripType.OUT_TRIP ? 'OUTTRIP' : 'BACKTRIP',
    detailId: '',
    price,
    deptcityName: detail.deptCityObj.name,
    arrivalCityName: detail.arrivalCityObj.name,
  };
}
