/*
 * Works out what one traveller may spend, either for a whole plan or for a single trip item. Both
 * ways meet in `getDetailBudget`, which chooses the calculation by the type of the item and looks
 * up the cities it needs. The plan is needed even for a single item, because the number of
 * travellers that divides each amount comes from its staff list.
 */
import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { type Place } from '@models/place/place';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType } from '@models/trip/trip.enums';
import { asList } from '@shared/as-record';
import { shareOf } from '@shared/budget-shares';
import { BookingFormatService } from '../booking-format.service';
import { type DetailBudget, type TripBudgets } from '../entry-services';

/**
 * Other types are left out of the list for a plan, but `getDetailBudgetById` still gives a budget
 * for them.
 */
const bookable = [ETripType.OUT_TRIP, ETripType.BACK_TRIP, ETripType.HOTEL];

/** The amounts that one traveller may spend on a trip, for the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingRequestService {
  private readonly models = inject(ModelsService);
  private readonly cities = inject(CityService);
  private readonly format = inject(BookingFormatService);

  /**
   * Rejects if the plan doesn't exist. The total comes from the plan's own budget and isn't the
   * sum of the list, which leaves some items out.
   */
  async getBudgets(tripId: string): Promise<TripBudgets> {
    const plan = await this.getTripPlan(tripId);
    const budgetList = await this.getDetailsBudgets(plan);
    return { totalPrice: this.getTotalBudget(plan), travellerNum: travellersOf(plan), budgetList };
  }

  async getTripPlan(id: string): Promise<TripPlan> {
    const plan = await this.models.tripPlan.get(id);
    if (!plan) throw ERR.DATA_NOT_EXIST();
    return plan;
  }

  getTotalBudget(plan: TripPlan): number {
    return shareOf(plan.budget, travellersOf(plan));
  }

  /** Leaves out allowances and special approvals, because they can't be booked. */
  async getDetailsBudgets(plan: TripPlan): Promise<DetailBudget[]> {
    // Empty entries must go before the filter, which reads `type` from each item.
    const details = [...(await plan.getTripDetails())].flatMap((detail) => detail ?? []);
    const toBook = details.filter(({ type }) => bookable.includes(type));
    // The budgets are worked out at the same time but keep the order of the items. If one of them
    // fails, the whole list fails.
    return Promise.all(toBook.map((each) => this.getDetailBudget(each, plan)));
  }

  /** If the user searches without a trip, there is no `id`, and the budget is empty. */
  async getDetailBudgetById(id: string | undefined): Promise<DetailBudget> {
    if (!id) return { type: '', detailId: '', price: 0 };
    const detail = (await this.models.tripDetail.get(id)) as AnyTripDetail | null | undefined;
    if (!detail) throw ERR.DATA_NOT_EXIST();
    // An item whose plan is gone is refused with the same error as a missing item.
    return this.getDetailBudget(detail, await this.getTripPlan(detail.tripPlanId));
  }

  async getDetailBudget(detail: AnyTripDetail, plan: TripPlan): Promise<DetailBudget> {
    const travellers = travellersOf(plan);
    switch (detail.type) {
      case ETripType.HOTEL:
        return this.format.formatHotelDetailBudget(detail, await this.cityOf(detail.city), travellers);
      case ETripType.OUT_TRIP:
      case ETripType.BACK_TRIP: {
        const [from, to] = await Promise.all([this.cityOf(detail.deptCity), this.cityOf(detail.arrivalCity)]);
        return this.format.formatTrafficDetailBudget(detail, from, to, travellers);
      }
      default:
        // An empty `type` marks an item that is neither a stay nor a journey. It has a price but
        // no city names and no day price.
        return { type: '', detailId: detail.id, price: shareOf(detail.budget, travellers) };
    }
  }

  /** `city` is the code of a city or its whole record. */
  private async cityOf(city: Place | string | null | undefined): Promise<Place | null | undefined> {
    return typeof city === 'string' ? this.cities.fetchCityMap(city) : city;
  }
}

/**
 * A plan without travellers counts as having one, so the divisor is at least 1.
 */
const travellersOf = ({ staffList }: TripPlan) => asList(staffList).length || 1;
