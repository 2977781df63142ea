import { Pipe, type PipeTransform } from '@angular/core';

type Name = string | null | undefined;

/** The two ends of a long city name, with one "..." between them, however much it stands for. */
@Pipe({ name: 'city_splice' })
export class CitySplicePipe implements PipeTransform {
  transform(name: Name): Name {
    const characters = [...(name ?? '')];
    return characters.length > 6 ? `${characters.slice(0, 3).join('')}...${characters.slice(-3).join('')}` : name;
  }
}

/** The start of a long text. It never ends on the comma of a list. */
@Pipe({ name: 'word_break' })
export class WordBreakPipe implements PipeTransform {
  transform(text: Name, length = 4): Name {
    const characters = [...(text ?? '')];
    return characters.length > length ? `${characters.slice(0, length).join('').replace(/、$/, '')}…` : text;
  }
}
