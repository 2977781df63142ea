// Nothing in the app uses this yet.
import { Pipe, type PipeTransform } from '@angular/core';

export { WordBreakPipe } from '@ui/pipes/word-break.pipe';

type Name = string | null | undefined;

@Pipe({ name: 'city_splice' })
export class CitySplicePipe implements PipeTransform {
  transform(name: Name): Name {
    // Spreading splits by code point, so a surrogate pair isn't cut in half. Eight characters keep
    // three at each end, while six stay unchanged.
    const characters = [...(name ?? '')];
    return characters.length > 6 ? `${characters.slice(0, 3).join('')}...${characters.slice(-3).join('')}` : name;
  }
}
