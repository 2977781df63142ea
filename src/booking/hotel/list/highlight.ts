import { escapeMarkup } from '@shared/escape-markup';

/** A name as markup. Wherever the keyword stands in it, in either case, it is marked and written as it was typed. */
export function highlighted(name: string, keyword: string): string {
  const pieces = keyword ? name.split(new RegExp(keyword.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'i')) : [name];
  return pieces.map(escapeMarkup).join(`<b class="cf-hit">${escapeMarkup(keyword)}</b>`);
}
