/**
 * Moves the decimal point in the number's text. A multiplication would cause rounding errors: 1.005 × 100 is less than
 * 100.5.
 */
export function movePoint(value: number, places: number): number {
  const [digits, exponent = 0] = String(value).split('e');
  return Number(`${digits}e${Number(exponent) + places}`);
}
