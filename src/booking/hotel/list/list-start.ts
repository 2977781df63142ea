import { inject } from '@angular/core';
import { type BookingSearchParams } from '../../core/booking-search';
import { EBudgetType } from '../../core/booking.enums';
import { CityClocksService } from '../../core/city-clocks.service';
import { ConfigService } from '../../core/config.service';
import { type DetailBudget } from '../../core/host-callbacks';
import { CFHttpService } from '../../core/http/cf-http.service';
import { type BookingTraveller, travellersOf } from '../../core/traveller';
import { HotelReserveService } from '../client/hotel-reserve.service';
import { addLists, newFilterModel } from '../filter/filter-model';
import { type StayDates } from '../stay-dates';

/** What the list finds out before it asks for hotels. Make it where `inject` works. */
export class ListStart {
  budgetDetail?: DetailBudget;
  /** The company has a budget for each item of a trip. */
  isShowBudget = false;
  travellerList?: BookingTraveller[];
  readonly hotelSortData = newFilterModel();

  private readonly config = inject(ConfigService);
  private readonly http = inject(CFHttpService);
  private readonly clocks = inject(CityClocksService);
  private readonly hotels = inject(HotelReserveService);
  private steps?: Promise<void>;

  constructor(
    private readonly params: BookingSearchParams,
    private readonly dates: Pick<StayDates, 'changeDateArea'>,
  ) {
    this.travellerList = params.travellerList;
  }

  /** Takes the steps once. It fails without budget or travellers, and the next call begins again. */
  async prepare(): Promise<{ dayPrice?: string }> {
    try {
      await (this.steps ??= this.takeSteps());
      return this.budgetDetail ?? {};
    } catch (error) {
      this.steps = undefined;
      throw error;
    }
  }

  private async takeSteps(): Promise<void> {
    const { tripId, detailId, travellerIds, searchObj } = this.params;
    if (tripId !== '' || detailId !== '') this.budgetDetail = await this.config.getBudgetDetail(detailId);
    const user = await orNothing(this.config.getCurrentUserInfo());
    this.isShowBudget = user?.companyInfo?.budgetType === EBudgetType.DETAIL;
    // Hot cities come without their zone.
    searchObj.arriveCity.timezone ??= (await this.clocks.zonesOf(searchObj.arriveCity.id))[0];
    await this.http.getImgBaseUrl();
    if (travellerIds) this.travellerList = await travellersOf(travellerIds, this.config);
    void this.dates.changeDateArea();
    addLists(this.hotelSortData, {
      areas: await orNothing(this.hotels.areaList(Number(searchObj.arriveCity.id))),
      beds: await orNothing(this.hotels.hotelBedType()),
      brands: await orNothing(this.hotels.hotelBrands()),
    });
  }
}

/** For what the list can do without. */
function orNothing<T>(answer: Promise<T>): Promise<T | undefined> {
  return answer.catch((error) => void console.error(error));
}
