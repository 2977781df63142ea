/** A name as suppliers take it: 2 to 20 Chinese characters, among which the middle dot may stand. */
export function isChineseName(name: string): boolean {
  return /^[\u4e00-\u9fa5\uf900-\ufa2d\u00b7]{2,20}$/.test(name);
}
