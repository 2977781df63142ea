import { escapeMarkup } from '@shared/escape-markup';

/**
 * The name of a hotel as HTML. The keyword is highlighted whether it is in upper or lower case, and appears as the user
 * typed it.
 */
export function highlighted(name: string, keyword: string): string {
  const pieces = keyword ? name.split(new RegExp(keyword.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&'), 'i')) : [name];
  return pieces.map(escapeMarkup).join(`<b class="cf-hit">${escapeMarkup(keyword)}</b>`);
}
