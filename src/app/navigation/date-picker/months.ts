import { type Dayjs } from '@shared/dates';

export interface Month {
  name: string;
  days: Day[];
  /** Number of empty cells before the first day. Weeks begin on Sunday. */
  offset: number;
}

export interface Day {
  /** Such as "2026-03-01". Two keys can be compared with < and >. */
  key: string;
  number: number;
}

export function dayKey(day: Dayjs): string {
  return day.format('YYYY-MM-DD');
}

export function monthsBetween(from: Dayjs, to: Dayjs): Month[] {
  const months: Month[] = [];
  for (let first = from.startOf('month'); !first.isAfter(to); first = first.add(1, 'month')) {
    const offset = first.day();
    const key = first.format('YYYY-MM-');
    const days = Array.from({ length: first.daysInMonth() }, (_, index) => ({
      key: key + String(index + 1).padStart(2, '0'),
      number: index + 1,
    }));
    months.push({ name: first.format('YYYY年M月'), days, offset });
  }
  return months;
}
