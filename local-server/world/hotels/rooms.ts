import { date, inZone, sameClockIn } from '@shared/dates';
import { chance, pick } from '../../maps/terrain';
import { type Town } from './areas';
import { type Hotel } from './hotels';

/** The nights of a stay, each as the number of days since 1970. */
export type Nights = number[];

export interface Room {
  id: string;
  name: string;
  bed: string;
  /** In square metres. 0 if unknown. */
  area: number;
  persons: number;
  floors: { from: number; to: number };
  hasWindows: boolean;
  rates: Rate[];
}

/** The terms and prices at which a room is sold. */
export interface Rate extends Terms {
  id: string;
  /** The number of rooms that the hotel sells at this rate. */
  stock: number;
  /** One price for each night, in yuan. */
  prices: number[];
}

interface Terms {
  name: string;
  breakfasts: number;
  /**
   * Free cancellation: until 18:00 on the day of arrival ("arrival") or the day before ("eve"), without a fixed time
   * ("open"), or never ("none").
   */
  cancellation: 'arrival' | 'eve' | 'open' | 'none';
  directConfirm: boolean;
  /** False if guests pay at the hotel. Companies can't book such rooms. */
  available: boolean;
}

export const beds = ['大床', '双床', '单人床', '特大床', '多床'];

/**
 * Name, bed, square metres, persons, price as a multiple of the hotel's price, and the stars that a hotel with such a
 * room must have.
 */
const roomKinds = [
  ['标准大床房', '大床', 22, 2, 1, 2],
  ['标准双床房', '双床', 26, 2, 1.08, 2],
  ['商务单人间', '单人床', 0, 1, 1.12, 2],
  ['高级大床房', '大床', 32, 2, 1.25, 3],
  ['家庭房', '多床', 40, 3, 1.5, 3],
  ['行政套房', '特大床', 58, 2, 2, 4],
] as const;

const usual = { directConfirm: true, available: true };

/** The number is the extra price for a night, in yuan, compared with the first terms. */
const rateKinds: [Terms, number][] = [
  [{ ...usual, name: '无早', breakfasts: 0, cancellation: 'arrival' }, 0],
  [{ ...usual, name: '含单早', breakfasts: 1, cancellation: 'eve' }, 38],
  [{ ...usual, name: '含双早特惠', breakfasts: 2, cancellation: 'none' }, 45.5],
  [{ ...usual, name: '含双早', breakfasts: 2, cancellation: 'arrival', directConfirm: false }, 68],
  [{ ...usual, name: '前台现付', breakfasts: 0, cancellation: 'open', available: false }, 20],
  [{ ...usual, name: '延迟退房', breakfasts: 1, cancellation: 'open', directConfirm: false }, 88],
  [{ ...usual, name: '连住礼遇', breakfasts: 2, cancellation: 'none', directConfirm: false }, 108],
];

/** Every hotel has the first kind of room, whose first rate is the hotel's lowest price. */
const kindsOf = ({ seed, star }: Hotel) =>
  roomKinds.filter((kind, at) => !at || (star >= kind[5] && chance(seed, 20, at) < 0.7));

export const bedsOf = (hotel: Hotel): string[] => kindsOf(hotel).map(([, bed]) => bed);

export const lowestPrice = (hotel: Hotel, nights: Nights): number =>
  Math.min(...nights.map((night) => priceOf(hotel, 1, night)));

export function roomsOf(hotel: Hotel, nights: Nights): Room[] {
  const { seed, star } = hotel;
  return kindsOf(hotel).map(([name, bed, area, persons, factor], at) => {
    const id = `${hotel.id}-${at + 1}`;
    const count = at ? 1 + Math.floor(chance(seed, 21, at) * 5) : pick([3, 5, 7], seed, 21);
    const rates = rateKinds.slice(0, count).map(([terms, extra], nth) => {
      const stock = at || nth ? pick([0, 1, 2, 5, 8, 20, 20], seed, 22, at, nth) : 30;
      return {
        ...{ ...terms, id: `${id}-${nth + 1}`, name: `${name}（${terms.name}）`, stock },
        available: terms.available && stock > 0,
        prices: nights.map((night) => priceOf(hotel, factor, night) + extra),
      };
    });
    const floors = { from: 2 + at, to: 2 + at + star * 2 };
    return { id, name, bed, area, persons, floors, hasWindows: star > 2 || persons > 1, rates };
  });
}

/** Fridays and Saturdays cost more. Each night's price is slightly different. */
function priceOf({ seed, price }: Hotel, factor: number, night: number): number {
  const isWeekend = [1, 2].includes(night % 7);
  return Math.round(price * factor * (isWeekend ? 1.1 : 1) * (0.97 + chance(seed, 23, night) * 0.06));
}

const day = 86_400_000;

/** As days since 1970. A text like "2026-03-01" is that day in every time zone. */
export function dayOf(time: unknown, zone?: string): number {
  const shown = inZone(time as string, zone);
  return Date.UTC(shown.year(), shown.month(), shown.date()) / day;
}

export const dayText = (night: number): string => new Date(night * day).toISOString().slice(0, 10);

/** The time when clocks in the hotel's town show the hour `at` on the day `night`. */
export const hourOf = (night: number, at: number, { timezone }: Town): Date =>
  sameClockIn(timezone, date(dayText(night)).hour(at)).toDate();

export function nightsBetween(checkIn: unknown, checkOut: unknown, town?: Town): Nights | undefined {
  const first = dayOf(checkIn, town?.timezone);
  const length = dayOf(checkOut, town?.timezone) - first;
  return length >= 1 && length <= 90 ? Array.from({ length }, (_, at) => first + at) : undefined;
}

/** Guests can cancel for free until this time. */
export function freeUntil({ cancellation }: Rate, [first]: Nights, town: Town): Date | undefined {
  if (cancellation === 'arrival') return hourOf(first, 18, town);
  return cancellation === 'eve' ? hourOf(first - 1, 18, town) : undefined;
}
