import { inject } from '@angular/core';
import { keptOnceKnown } from '@shared/patience';
import { type BookingSearchParams } from '../../core/booking-search';
import { EBudgetType } from '../../core/booking.enums';
import { CityClocksService } from '../../core/city-clocks.service';
import { ConfigService } from '../../core/config.service';
import { type DetailBudget } from '../../core/host-callbacks';
import { type BookingTraveller, travellersOf } from '../../core/traveller';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { FilterLists } from '../filter/filter-lists';

/** What the list finds out beside its hotels. Make it where `inject` works. */
export class ListStart {
  budgetDetail?: DetailBudget;
  /** The company has a budget for each item of a trip. */
  isShowBudget = false;

  private readonly config = inject(ConfigService);
  private readonly clocks = inject(CityClocksService);
  readonly filters = new FilterLists(inject(HotelReserveService), Number(this.params.searchObj.arriveCity.id));

  /** Finds the zone by which the days of the stay begin. Hot cities come without it. */
  readonly getZone = keptOnceKnown(async () => {
    const { arriveCity } = this.params.searchObj;
    arriveCity.timezone ??= (await this.clocks.zonesOf(arriveCity.id))[0];
  });

  readonly getBudget = keptOnceKnown(async () => {
    const { tripId, detailId } = this.params;
    if (tripId === '' && detailId === '') return undefined;
    this.budgetDetail = await this.config.getBudgetDetail(detailId);
    return this.budgetDetail.dayPrice;
  });

  readonly getTravellers = keptOnceKnown(async (): Promise<BookingTraveller[] | undefined> => {
    const { travellerIds, travellerList } = this.params;
    return travellerIds ? travellersOf(travellerIds, this.config) : travellerList;
  });

  constructor(private readonly params: BookingSearchParams) {}

  /** What every search waits for. The budget, which stands above the hotels, is asked for beside it. */
  prepare(): Promise<void> {
    if (this.params.tripId && this.params.detailId) void this.getBudget().catch(console.error);
    return this.getZone();
  }

  /** Asks for what is not needed at once. Whoever needs what could not be had asks again. */
  begin(): void {
    void this.filters.reload();
    void this.getTravellers().catch(console.error);
    const showBudget = ({ companyInfo }: Awaited<ReturnType<ConfigService['getCurrentUserInfo']>>) =>
      (this.isShowBudget = companyInfo?.budgetType === EBudgetType.DETAIL);
    void this.config.getCurrentUserInfo().then(showBudget, console.error);
  }
}
