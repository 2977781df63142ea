import { createHash } from 'node:crypto';

/** The same name always gives the same id: `sampleId('staff', '林晓舟')`. */
export function sampleId(...name: (string | number)[]): string {
  const digits = createHash('md5').update(name.join(' ')).digest('hex');
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12})$/, '$1-$2-4$3-8$4-$5');
}

const day = 24 * 60 * 60 * 1000;

/** A negative number gives a future date. */
export const daysAgo = (days: number): Date => new Date(Date.now() - days * day);

/** The time `hour`:00 in China, `days` days from today. */
export function chinaTime(days: number, hour = 0): Date {
  const hours = 60 * 60 * 1000;
  const today = Math.floor((Date.now() + 8 * hours) / day) * day;
  return new Date(today + days * day + (hour - 8) * hours);
}
