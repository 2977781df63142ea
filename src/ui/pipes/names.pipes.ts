import { Pipe, type PipeTransform } from '@angular/core';
import { escapeMarkup } from '@shared/escape-markup';

type Name = string | null | undefined;

/** Replaces the middle digits of a mobile number with "*". */
@Pipe({ name: 'mobileNum' })
export class MobileNumPipe implements PipeTransform {
  transform(mobile: unknown): string {
    if (typeof mobile !== 'string') return '';
    return mobile.slice(0, 3) + '*'.repeat(mobile.slice(3, 8).length) + mobile.slice(8);
  }
}

/** For document numbers and mobile numbers. Only the first two characters and the last one stay readable. */
@Pipe({ name: 'identify_change' })
export class IdCardChange implements PipeTransform {
  transform(text: Name): string | undefined {
    if (!text) return undefined;
    return text.length <= 3 ? text : text.slice(0, 2) + '*'.repeat(text.length - 3) + text.slice(-1);
  }
}

@Pipe({ name: 'companyName' })
export class CompanyNamePipe implements PipeTransform {
  transform<T>(name: T): T | string {
    if (!name) return name;
    const characters = [...String(name)];
    return characters.length > 6 ? `${characters.slice(0, 6).join('')}···` : String(name);
  }
}

/** For avatars: the last two characters of a Chinese name, or the initials or first two letters of a Latin name. */
@Pipe({ name: 'short_name' })
export class ShortNamePipe implements PipeTransform {
  transform(name: Name): Name {
    if (!name) return name;
    const initials = /^(\p{Script=Latin})\p{Script=Latin}*\s+(\p{Script=Latin})\p{Script=Latin}*$/u.exec(name);
    if (initials) return initials[1] + initials[2];
    const characters = [...name];
    return (/^\p{Script=Latin}+$/u.test(name) ? characters.slice(0, 2) : characters.slice(-2)).join('');
  }
}

/** Shortens a long city name to its first and last three characters. Each character between them becomes "...". */
@Pipe({ name: 'city_splice' })
export class CitySplicePipe implements PipeTransform {
  transform(name: Name): Name {
    const characters = [...(name ?? '')];
    if (characters.length <= 6) return name;
    return characters.slice(0, 3).join('') + '...'.repeat(characters.length - 6) + characters.slice(-3).join('');
  }
}

/** Highlights a search keyword in a name, as HTML for `[innerHTML]`. */
@Pipe({ name: 'keyword' })
export class KeywordPipe implements PipeTransform {
  transform(name: string | null | undefined, keyword?: string | null): string {
    const wanted = keyword?.replace(/\s/g, '');
    const pieces = wanted ? (name ?? '').split(wanted) : [name ?? ''];
    return pieces.map(escapeMarkup).join(`<b class="cf-hit">${escapeMarkup(wanted ?? '')}</b>`);
  }
}
