import { createHash } from 'node:crypto';

/** The id of a sample record, always the same for the same name: `sampleId('staff', '林晓舟')`. */
export function sampleId(...name: (string | number)[]): string {
  const digits = createHash('md5').update(name.join(' ')).digest('hex');
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12})$/, '$1-$2-4$3-8$4-$5');
}

const day = 24 * 60 * 60 * 1000;

/** A moment before now; negative for one to come. */
export const daysAgo = (days: number): Date => new Date(Date.now() - days * day);

/** So many days from today, at an hour of China's clocks. */
export function chinaTime(days: number, hour = 0): Date {
  const hours = 60 * 60 * 1000;
  const today = Math.floor((Date.now() + 8 * hours) / day) * day;
  return new Date(today + days * day + (hour - 8) * hours);
}
