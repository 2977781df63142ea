import { formatDate, inZone } from '@shared/dates';
import { compareMoney, isPriced, sumMoney } from '@shared/money';
import { type NightPrice } from '../core/prices';
import { type Amount, type HotelRateItem, type HotelRoom } from './client/hotel';

/*
 * Except for `windowsOf`, the functions for texts return an empty text if the booking service has left out the value.
 */

/** The nights aren't sorted. `zone` is the hotel's time zone. */
export function getHotelPrice(rate: HotelRateItem, zone?: string): NightPrice[] {
  return (rate.dailayHotelRoomInfo ?? []).map((night) => ({
    checkInDate: inZone(night.dailayDate, zone),
    price: night.dailayCurrencyWithTax?.value,
  }));
}

export function stayPrice(nights: readonly NightPrice[]): number | undefined {
  return nights.length ? sumMoney(nights.map(({ price }) => price)) : undefined;
}

/** The price of the rate's cheapest night, not an average. */
export function lowAverage(rate: HotelRateItem | undefined): Amount['value'] | undefined {
  const prices = rate?.dailayHotelRoomInfo?.map((night) => night.dailayCurrencyWithTax?.value);
  return prices?.filter(isPriced).sort(compareMoney)[0];
}

export function canBook({ available, dailayHotelRoomInfo: nights = [] }: HotelRateItem): boolean {
  return !!available && !!nights.length && nights.every((night) => isPriced(night.dailayCurrencyWithTax?.value));
}

/** The lowest price of a night in the first rate that has prices, even if a later rate is cheaper. */
export const lowPrice = (room: HotelRoom) => room.items?.map(lowAverage).find(isPriced);

/** The number of breakfasts for the first night. */
export function breakfastOf(rate: HotelRateItem | undefined): string {
  const count = rate?.dailayHotelRoomInfo?.[0]?.breakfastCount;
  if (count == null) return '';
  return Number(count) === 0 ? '无早' : `${count}份`;
}

export const bedOf = (room: HotelRoom, rate: HotelRateItem | undefined): string => room.bedType || rate?.bedType || '';
export const floorsOf = ({ floors }: HotelRoom): string => (floors ? `${floors.from}-${floors.to}层` : '');
export const windowsOf = ({ hasWindows }: HotelRoom): string => (hasWindows ? '有窗' : '无窗');
export const isFull = ({ roomCount }: HotelRateItem): boolean => roomCount === 0 || roomCount === '0';

/** Says until when the user can cancel for free, in the hotel's time zone, and what a later cancellation costs. */
export function cancellationRule(rate: HotelRateItem, zone?: string): string {
  if (!rate.allowsReturn) return '';
  const deadline = rate.cancelPenaltyEndDate || rate.cancelPenaltyStartDate;
  if (!deadline) return '不可取消';
  const fee = rate.penalties?.[0]?.price;
  const afterwards = fee ? `，若未入住或过时取消修改将收取您首日房费RMB${fee.value}。` : '';
  return `${formatDate(deadline, 'MM月DD日 HH:mm', zone)} 前可免费取消修改${afterwards}`;
}
