import { escapeMarkup } from '@shared/escape-markup';

/** Returns HTML. The keyword is found in upper and lower case, and appears as the user typed it. */
export function highlighted(name: string, keyword: string): string {
  const pieces = keyword ? name.split(new RegExp(keyword.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'i')) : [name];
  return pieces.map(escapeMarkup).join(`<b class="cf-hit">${escapeMarkup(keyword)}</b>`);
}
