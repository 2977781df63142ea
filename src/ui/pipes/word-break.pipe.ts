import { Pipe, type PipeTransform } from '@angular/core';

type Name = string | null | undefined;

/** Shortens a long text. Removes the list separator "、" if the shortened text ends with it. */
@Pipe({ name: 'word_break' })
export class WordBreakPipe implements PipeTransform {
  transform(text: Name, length = 4): Name {
    const characters = [...(text ?? '')];
    return characters.length > length ? `${characters.slice(0, length).join('').replace(/、$/, '')}…` : text;
  }
}
