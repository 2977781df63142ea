import { Pipe, type PipeTransform } from '@angular/core';

type Name = string | null | undefined;

/** Shortens a text, and removes a list separator "、" before the "…". */
@Pipe({ name: 'word_break' })
export class WordBreakPipe implements PipeTransform {
  transform(text: Name, length = 4): Name {
    const characters = [...(text ?? '')];
    return characters.length > length ? `${characters.slice(0, length).join('').replace(/、$/, '')}…` : text;
  }
}
