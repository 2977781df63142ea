import { date } from './dates';

/** `flag` says whether the number is valid. `msg` is the text for the user. */
export interface CheckResult {
  flag: boolean;
  msg: string;
}

export function checkResult(problem: string | undefined): CheckResult {
  return { flag: !problem, msg: problem ?? '验证通过' };
}

/** Valid first digits: the provinces, Taiwan, Hong Kong, Macau, and 91 for abroad. */
const region = /^(1[1-5]|2[1-3]|3[1-7]|4[1-6]|5[0-4]|6[1-5]|71|8[12]|91)/;

/** Checks the number of a resident identity card (GB 11643). The last character may also be a small x. */
export function isCardID(number: string | null | undefined): CheckResult {
  return checkResult(problemOf(number ?? ''));
}

export function birthdayIn(number: string): string {
  return `${number.slice(6, 10)}-${number.slice(10, 12)}-${number.slice(12, 14)}`;
}

function problemOf(number: string): string | undefined {
  if (!number) return '请输入身份证号';
  if (!/^\d{17}[\dX]$/i.test(number)) return '你输入的身份证长度或格式错误';
  if (!region.test(number)) return '你的身份证地区非法';
  if (!isRealDay(birthdayIn(number))) return '身份证上的出生日期非法';
  if (weightedSum(number) % 11 !== 1) return '你输入的身份证号非法';
  return undefined;
}

function isRealDay(text: string): boolean {
  // dayjs turns a day that doesn't exist into a day of the next month, so the text changes.
  return text >= '1000' && date(text).format('YYYY-MM-DD') === text;
}

function weightedSum(number: string): number {
  const values = [...number.toUpperCase()].map((character) => (character === 'X' ? 10 : Number(character)));
  return values.reduce((sum, value, place) => sum + value * (2 ** (17 - place) % 11), 0);
}
