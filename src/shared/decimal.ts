/** Moves the point in the decimal digits of a number: multiplied by 100, 1.005 would fall below the half. */
export function movePoint(value: number, places: number): number {
  const [digits, exponent = 0] = String(value).split('e');
  return Number(`${digits}e${Number(exponent) + places}`);
}
