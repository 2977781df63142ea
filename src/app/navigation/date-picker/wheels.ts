import { type Dayjs } from '@shared/dates';

/** A part of a date, such as the month, with the numbers that the user can choose. */
export interface Wheel {
  /** 年, 月, 日, 时 or 分. */
  unit: string;
  numbers: number[];
  value: number;
  /** The date after the user has turned this wheel to `number`. The 31st becomes the last day of a shorter month. */
  turn(number: number): Dayjs;
}

type Unit = 'year' | 'month' | 'date' | 'hour' | 'minute';

const names: Record<Unit, string> = { year: '年', month: '月', date: '日', hour: '时', minute: '分' };

/** The wheels offer only numbers with which the date can lie between `min` and `max`. */
export function wheelsFor(moment: Dayjs, units: Unit[], min?: Dayjs, max?: Dayjs): Wheel[] {
  return units.map((unit) => {
    // `Dayjs` counts months from 0, people from 1.
    const first = unit === 'month' ? 1 : 0;
    const turn = (number: number) => moment.set(unit, number - first);
    const numbers = allOf(unit, moment).filter(
      (number) => !min?.isAfter(turn(number).endOf(unit)) && !max?.isBefore(turn(number).startOf(unit)),
    );
    return { unit: names[unit], numbers, value: moment.get(unit) + first, turn };
  });
}

function allOf(unit: Unit, moment: Dayjs): number[] {
  const [first, last] = {
    year: [1900, 2100],
    month: [1, 12],
    date: [1, moment.daysInMonth()],
    hour: [0, 23],
    minute: [0, 59],
  }[unit];
  return Array.from({ length: last - first + 1 }, (_, index) => first + index);
}
