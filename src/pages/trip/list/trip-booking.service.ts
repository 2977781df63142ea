/*
 * Builds a booking search from a trip item and hands it to the booking pages. `order` gathers the
 * signed-in user, the travellers and the wanted cities and dates, the last through `stay` for
 * hotels or `journey` for everything else. Both prepare the cities before they convert times, and
 * both look up cities through `cityOf`, which throws if there is no match. Nothing opens unless
 * all of these steps succeed.
 */
import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { type PageStack } from '@app/navigation';
import { BookingFormatService } from '@app/packages/booking-format.service';
import { BookingSearchService } from '@app/packages/booking-search.service';
import { TripTicketsService } from '@app/packages/trip-tickets.service';
import type { BookingCity, BookingSearchParams } from '@app/packages/entry-services';
import { CityService } from '@app/services/city.service';
import { type BudgetPlace } from '@models/approval/trip-approve';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail, type DetailBudget } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType } from '@models/trip/trip.enums';
import { placeCode } from '@pages/trip/blocks';
import { asList, asRecord } from '@shared/as-record';
import { formatDate, now } from '@shared/dates';
import { timesOf } from './plan-details';

const day = 'YYYY-MM-DD';

type Wanted = Pick<BookingSearchParams, 'searchObj' | 'landmark'>;

/** Opens the booking pages for a trip item. The caller must first check whether the company has a contract. */
@Injectable({ providedIn: 'root' })
export class TripBookingService {
  private readonly format = inject(BookingFormatService);
  private readonly searches = inject(BookingSearchService);
  private readonly cities = inject(CityService);
  private readonly tickets = inject(TripTicketsService);

  constructor() {
    // Requested as soon as the service is created, before the user picks an item.
    this.searches.fetchAhead('traffic-list', 'hotel-list');
  }

  /**
   * Opens the list of hotels or journeys for the travellers who still need a room or a ticket. Doesn't wait for the
   * booking, which may never happen.
   */
  async order(detail: AnyTripDetail, plan: TripPlan, stack: PageStack): Promise<void> {
    const staff = await Staff.getCurrent();
    // Stops before any city or ticket is looked up, since the search needs the user as its
    // contact.
    if (!staff) throw ERR.NEED_LOGIN();
    const isHotel = detail.type === ETripType.HOTEL;
    // The two lookups don't depend on each other, so they run side by side. If either fails,
    // `order` rejects and no page opens.
    const [wanted, people] = await Promise.all([
      isHotel ? this.stay(detail) : this.journey(detail as TripDetailTraffic, plan),
      this.tickets.toBook(detail, plan),
    ]);
    // Without travellers to book for, `order` ends quietly: no page and no error.
    if (!people) return;
    const search: BookingSearchParams = {
      ...wanted,
      ...people,
      contact: { name: staff.name, mobile: staff.mobile, companyId: staff.companyId },
      tripId: plan.id,
      detailId: detail.id,
      tripType: detail.type,
      orderOptions: {
        organizeType: '',
        organizeId: '',
        causeType: '',
        cause: '',
        costCenterId: plan.newCostCenterId ?? undefined,
      },
    };
    // Since nobody awaits this promise, the `catch` is needed to keep a failure from becoming an
    // unhandled rejection. The caller doesn't learn of it.
    this.searches.open(isHotel ? 'hotelList' : 'trafficList', search, stack).catch(console.error);
  }

  private async stay({ city, checkInDate, checkOutDate, budgetInfo }: TripDetailHotel): Promise<Wanted> {
    const chosen = asRecord<DetailBudget>(budgetInfo)?.selectAddress;
    // Must come before the calls of `timeIn` below, which work out the local time in this city.
    await this.cities.prepare([city]);
    // An address without a name counts as not chosen, even if it has coordinates: the empty object
    // then makes all three values null. The defaults replace undefined only.
    const { selectName: name = null, latitude = null, longitude = null } = chosen?.selectName ? chosen : {};
    return {
      searchObj: {
        arriveCity: await this.cityOf(city),
        inDate: formatDate(this.cities.timeIn(city, checkInDate), day),
        outDate: formatDate(this.cities.timeIn(city, checkOutDate), day),
      },
      landmark: { latitude, longitude, name },
    };
  }

  private async journey(detail: TripDetailTraffic, plan: TripPlan): Promise<Wanted> {
    await this.cities.prepare(asList<string>(plan.arrivalCityCodes));
    // `timeIn` is handed over as a bare function, so it must work without `this`.
    const { latestArrivalDateTime, earliestGoBackDateTime } = timesOf(detail, plan, this.cities.timeIn);
    const [departCity, arriveCity] = await Promise.all([this.cityOf(detail.deptCity), this.cityOf(detail.arrivalCity)]);
    // The arrival time wins if both are set, so `timesOf` must leave it empty for the way home.
    // With neither time, the search starts from today.
    const date = formatDate(latestArrivalDateTime || earliestGoBackDateTime || now(), day);
    return { searchObj: { departCity, arriveCity, date } };
  }

  /**
   * Throws instead of returning undefined, because a search without its city would be useless. The
   * error rejects `order`.
   */
  private async cityOf(place?: BudgetPlace | null): Promise<BookingCity> {
    const city = await this.format.formatToBookingCity(placeCode(place));
    if (!city) throw new Error('没有找到行程的城市');
    return city;
  }
}
