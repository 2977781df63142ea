import { Component, effect, inject, input, signal } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { EBudgetInfoType } from '@models/trip/trip.enums';
import { daysBetween, formatDate } from '@shared/dates';
import { latest } from '@shared/latest';

const day = 'MM月DD日';

/** One line for a journey or a stay of an approved trip: where and when. */
@Component({
  selector: 'app-approved-trip',
  template: `{{ places() }}<span class="cf-soft">({{ dates() }})</span>`,
  styles: ':host { overflow-wrap: anywhere } span { white-space: nowrap }',
})
export class ApprovedTripComponent {
  readonly tripDetail = input.required<AnyTripDetail>();
  readonly bookingType = input.required<EBudgetInfoType>();

  private readonly cities = inject(CityService);
  private readonly turn = latest();
  protected readonly places = signal('');
  protected readonly dates = signal('');

  constructor() {
    effect(() => void this.load(this.tripDetail(), this.bookingType() === EBudgetInfoType.HOTEL));
  }

  private async load(detail: AnyTripDetail, isHotel: boolean): Promise<void> {
    const { city, checkInDate, checkOutDate } = detail as TripDetailHotel;
    const { deptCity, arrivalCity, leaveDate } = detail as TripDetailTraffic;
    const nights = daysBetween(checkInDate, checkOutDate) || 1;
    const stay = `${formatDate(checkInDate, day)}-${formatDate(checkOutDate, day)} ${nights}晚`;
    this.dates.set(isHotel ? stay : formatDate(leaveDate, day));
    this.places.set('');
    await this.turn(
      () => Promise.all((isHotel ? [city] : [deptCity, arrivalCity]).map((each) => this.nameOf(each))),
      (names) => this.places.set(names.join('-')),
    );
  }

  /** Older trips name the city of a stay, in place of its code. */
  private async nameOf(city?: string | null): Promise<string> {
    const found = await this.cities.fetchCityMap(city).catch(() => undefined);
    return found?.name ?? city ?? '';
  }
}
