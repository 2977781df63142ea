/*
 * Holds what the user enters for a booking search, limits the days to choose from and checks that
 * the search is complete. The booking kind fixes the last day when the form is created. Components
 * write into `search` directly, so nothing is checked until `checkSearch` runs, which the start
 * page does before it goes on.
 */
import { type BookingKind, isJourneyKind } from '@shared/booking-kinds';
import { type Dayjs, daysBetween, now } from '@shared/dates';
import { type BookingCity, type BookingSearch } from '../../core/booking-search';

/** Fields that aren't filled in yet, or belong to another kind of booking, are empty. */
export type EnteredSearch = Required<BookingSearch>;

export type CityField = 'departCity' | 'arriveCity';
export type DayField = 'date' | 'inDate' | 'outDate';

/** Create a new form for another kind of booking, because the last day that can be booked differs. */
export class SearchForm {
  readonly search: EnteredSearch;
  private readonly maxDate: Dayjs;
  private readonly hotelMaxDate: Dayjs;

  constructor(
    type: BookingKind,
    private readonly minDate = now(),
  ) {
    const noCity = () => ({ name: '', id: '' });
    this.search = { type, departCity: noCity(), arriveCity: noCity(), date: '', inDate: '', outDate: '' };
    this.maxDate = lastTravelDay(type);
    this.hotelMaxDate = minDate.add(3, 'month');
  }

  get isHotel(): boolean {
    return !isJourneyKind(this.search.type);
  }

  /**
   * Each end of a stay limits the other. With check-out on 8 December, check-in can be 8 December
   * at the latest. The same day for both is within the range, but `checkSearch` refuses it.
   */
  rangeOf(field: DayField): { min: Dayjs | string; max: Dayjs | string } {
    const { minDate, maxDate, hotelMaxDate } = this;
    const { inDate, outDate } = this.search;
    if (field === 'inDate') return { min: minDate, max: outDate || hotelMaxDate };
    if (field === 'outDate') return { min: inDate || minDate, max: hotelMaxDate };
    return { min: minDate, max: maxDate };
  }

  /**
   * The checks treat a city with an empty id as not chosen, so the code takes its place. With
   * neither, the user is asked for the city again.
   */
  setCity(field: CityField, { id, code, name }: BookingCity): void {
    this.search[field] = { name, id: id || code || '' };
  }

  transCity(): void {
    const { search } = this;
    [search.departCity, search.arriveCity] = [search.arriveCity, search.departCity];
  }

  /** If `flag` is false, `msg` tells the user what to do first. */
  checkSearch(): { flag: boolean; msg: string } {
    const msg = this.isHotel ? lackOfStay(this.search) : lackOfJourney(this.search);
    return { flag: !msg, msg: msg ?? 'ok' };
  }
}

/**
 * For trains, 29 days after today make 30 days to choose from, counting today.
 */
function lastTravelDay(type: BookingKind): Dayjs {
  switch (type) {
    case 'plane':
      return now().add(1, 'year');
    case 'train':
      return now().add(29, 'day');
    case 'hotel':
      return now().add(3, 'month');
  }
}

function lackOfJourney({ departCity, arriveCity, date }: EnteredSearch): string | undefined {
  if (!departCity.id) return '请选择出发地';
  if (!arriveCity.id) return '请选择目的地';
  // Compares ids, not names. Both are filled in at this point, so two empty cities can't count as
  // equal.
  if (arriveCity.id === departCity.id) return '出发地与目的地不能相同';
  return date ? undefined : '请选择时间';
}

function lackOfStay({ arriveCity, inDate, outDate }: EnteredSearch): string | undefined {
  if (!arriveCity.id) return '请选择目的地';
  if (!inDate) return '请选择入住时间';
  if (!outDate) return '请选择离店时间';
  // Both days must be known here. From 28 February to 1 March 2026 is one day and passes, while
  // the same day twice gives 0 and fails.
  return daysBetween(inDate, outDate) > 0 ? undefined : '离店时间应大于入住时间';
}
