import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { CityService } from '@app/services/city.service';
import { type Place } from '@models/place/place';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { EBudgetInfoType } from '@models/trip/trip.enums';
import { daysBetween, formatDate } from '@shared/dates';
import { latest } from '@shared/latest';
import { localDates } from './trip-dates';

const day = 'MM月DD日';

/** An approved journey or hotel stay in one line, and below it the reason for the trip. */
@Component({
  selector: 'app-approved-trip',
  template: `{{ places() }}<span class="cf-soft">({{ dates() }})</span>
    @if (reason(); as text) {
      <small class="cf-soft">{{ text }}</small>
    }`,
  styles: `
    :host {
      overflow-wrap: anywhere;
    }
    small {
      display: block;
    }
    span {
      white-space: nowrap;

      @container app (width < 18.5rem) {
        white-space: normal;
      }
    }
  `,
})
export class ApprovedTripComponent {
  readonly tripDetail = input.required<AnyTripDetail>();
  readonly bookingType = input.required<EBudgetInfoType>();
  /** The list that contains this trip. */
  readonly trips = input<readonly AnyTripDetail[]>([]);

  private readonly cities = inject(CityService);
  private readonly turn = latest();
  protected readonly places = signal('');
  protected readonly dates = signal('');
  /** The way home has no reason of its own, so it shows that of the way out. */
  protected readonly reason = computed(() => {
    const { tripPlanId } = this.tripDetail();
    const ofTrip = this.trips().filter((each) => each.tripPlanId === tripPlanId);
    return [this.tripDetail(), ...ofTrip].find(({ reason }) => reason)?.reason;
  });

  constructor() {
    effect(() => void this.load(this.tripDetail(), this.bookingType() === EBudgetInfoType.HOTEL));
  }

  private async load(detail: AnyTripDetail, isHotel: boolean): Promise<void> {
    const { city } = detail as TripDetailHotel;
    const { deptCity, arrivalCity } = detail as TripDetailTraffic;
    const codes = isHotel ? [city] : [deptCity, arrivalCity];
    const tell = (cities: (Place | null | undefined)[]) => {
      const [first, last] = localDates(detail, cities);
      const stay = `${formatDate(first, day)}-${formatDate(last, day)} ${daysBetween(first, last) || 1}晚`;
      this.dates.set(isHotel ? stay : formatDate(first, day));
    };
    tell([]);
    this.places.set('');
    await this.turn(
      () => Promise.all(codes.map((code) => this.cities.fetchCityMap(code).catch(() => undefined))),
      (cities) => {
        tell(cities);
        this.places.set(cities.map((found, at) => found?.name ?? textOf(codes[at])).join('-'));
      },
    );
  }
}

/** `city` is a code, or in old trips the city's name, which can be shown. */
const textOf = (city?: string | null) => (/^\d+$/.test(city ?? '') ? '未知城市' : (city ?? ''));
