import { inject } from '@angular/core';
import { cachedAnswer } from '@shared/timeouts';
import { type BookingSearchParams } from '../../core/booking-search';
import { EBudgetType } from '../../core/booking.enums';
import { CityClocksService } from '../../core/city-clocks.service';
import { ConfigService } from '../../core/config.service';
import { type DetailBudget } from '../../core/host-callbacks';
import { type BookingTraveller, travellersOf } from '../../core/traveller';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { FilterLists } from '../filter/filter-lists';

/** Loads the data that the list needs besides the hotels. Create this object in an injection context. */
export class ListStart {
  budgetDetail?: DetailBudget;
  /** Whether the company has a budget for each item of a trip. */
  isShowBudget = false;

  private readonly config = inject(ConfigService);
  private readonly clocks = inject(CityClocksService);
  readonly filters = new FilterLists(inject(HotelReserveService), Number(this.params.searchObj.arriveCity.id));

  /** The data of popular cities has no time zone, so the app loads it. Check-in and check-out are days in this zone. */
  readonly getZone = cachedAnswer(async () => {
    const { arriveCity } = this.params.searchObj;
    arriveCity.timezone ??= (await this.clocks.zonesOf(arriveCity.id))[0];
  });

  readonly getBudget = cachedAnswer(async () => {
    const { tripId, detailId } = this.params;
    if (tripId === '' && detailId === '') return undefined;
    this.budgetDetail = await this.config.getBudgetDetail(detailId);
    return this.budgetDetail.dayPrice;
  });

  readonly getTravellers = cachedAnswer(async (): Promise<BookingTraveller[] | undefined> => {
    const { travellerIds, travellerList } = this.params;
    return travellerIds ? travellersOf(travellerIds, this.config) : travellerList;
  });

  constructor(private readonly params: BookingSearchParams) {}

  /**
   * Each search needs the time zone. Only a search by distance also waits for the budget, to hide more expensive
   * hotels.
   */
  prepare(): Promise<void> {
    if (this.params.tripId && this.params.detailId) void this.getBudget().catch(console.error);
    return this.getZone();
  }

  /**
   * Loads data that the first search doesn't need. Failed requests for filters and travellers are repeated when the
   * user needs the data.
   */
  begin(): void {
    void this.filters.reload();
    void this.getTravellers().catch(console.error);
    const showBudget = ({ companyInfo }: Awaited<ReturnType<ConfigService['getCurrentUserInfo']>>) =>
      (this.isShowBudget = companyInfo?.budgetType === EBudgetType.DETAIL);
    void this.config.getCurrentUserInfo().then(showBudget, console.error);
  }
}
