/** Suppliers accept 2 to 20 Chinese characters, or up to 30 with a middle dot. */
export function isChineseName(name: string): boolean {
  return /^[\u4e00-\u9fa5\uf900-\ufa2d\u00b7]{2,30}$/.test(name) && (name.length <= 20 || name.includes('·'));
}
