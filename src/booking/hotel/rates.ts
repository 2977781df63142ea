import { formatDate, inZone } from '@shared/dates';
import { compareMoney, isPriced, sumMoney } from '@shared/money';
import { type NightPrice } from '../core/prices';
import { type Amount, type HotelRateItem, type HotelRoom } from './client/hotel';

/*
 * What the pages say about a room and its rates. What the service has left out shows as nothing.
 */

/** The nights of a rate, in the order in which they came, on the clock of the hotel's city. */
export function getHotelPrice(rate: HotelRateItem, zone?: string): NightPrice[] {
  return (rate.dailayHotelRoomInfo ?? []).map((night) => ({
    checkInDate: inZone(night.dailayDate, zone),
    price: night.dailayCurrencyWithTax?.value,
  }));
}

/** What a room costs for the whole stay; nothing where no night has a price. */
export function stayPrice(nights: readonly NightPrice[]): number | undefined {
  return nights.length ? sumMoney(nights.map(({ price }) => price)) : undefined;
}

/** The cheapest night of a rate that has a price, as the service wrote it. */
export function lowAverage(rate: HotelRateItem | undefined): Amount['value'] | undefined {
  const prices = rate?.dailayHotelRoomInfo?.map((night) => night.dailayCurrencyWithTax?.value);
  return prices?.filter(isPriced).sort(compareMoney)[0];
}

/** Whether a rate is on offer, and every night has its price. */
export function canBook({ available, dailayHotelRoomInfo: nights = [] }: HotelRateItem): boolean {
  return !!available && !!nights.length && nights.every((night) => isPriced(night.dailayCurrencyWithTax?.value));
}

/** What a room starts at: the cheapest night of its first rate that has a price, whatever the others cost. */
export const lowPrice = (room: HotelRoom) => room.items?.map(lowAverage).find(isPriced);

/** The breakfasts of a rate's first night. */
export function breakfastOf(rate: HotelRateItem | undefined): string {
  const count = rate?.dailayHotelRoomInfo?.[0]?.breakfastCount;
  if (count == null) return '';
  return Number(count) === 0 ? '无早' : `${count}份`;
}

export const bedOf = (room: HotelRoom, rate: HotelRateItem | undefined): string => room.bedType || rate?.bedType || '';
export const floorsOf = ({ floors }: HotelRoom): string => (floors ? `${floors.from}-${floors.to}层` : '');
export const windowsOf = ({ hasWindows }: HotelRoom): string => (hasWindows ? '有窗' : '无窗');
export const isFull = ({ roomCount }: HotelRateItem): boolean => roomCount === 0 || roomCount === '0';

/** Until when a rate that can be cancelled is so for nothing, by the hotel's clock, and what it costs afterwards. */
export function cancellationRule(rate: HotelRateItem, zone?: string): string {
  if (!rate.allowsReturn) return '';
  const deadline = rate.cancelPenaltyEndDate || rate.cancelPenaltyStartDate;
  if (!deadline) return '不可取消';
  const fee = rate.penalties?.[0]?.price;
  const afterwards = fee ? `，若未入住或过时取消修改将收取您首日房费RMB${fee.value}。` : '';
  return `${formatDate(deadline, 'MM月DD日 HH:mm', zone)} 前可免费取消修改${afterwards}`;
}
