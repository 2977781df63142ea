/**
 * Splits minutes into hours and minutes, dropping fractions: 125.9 gives 2小时5分.
 */
export function hoursAndMinutes(minutes: number): string {
  const whole = Math.floor(minutes);
  return `${Math.floor(whole / 60)}小时${whole % 60}分`;
}
