/** Whole minutes as "2小时15分". The hours are written also when there are none, and never turn into days. */
export function hoursAndMinutes(minutes: number): string {
  const whole = Math.floor(minutes);
  return `${Math.floor(whole / 60)}小时${whole % 60}分`;
}
