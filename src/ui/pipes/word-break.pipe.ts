import { Pipe, type PipeTransform } from '@angular/core';

type Name = string | null | undefined;

/** Removes the list separator "、" from the end of the shortened text. */
@Pipe({ name: 'word_break' })
export class WordBreakPipe implements PipeTransform {
  transform(text: Name, length = 4): Name {
    const characters = [...(text ?? '')];
    return characters.length > length ? `${characters.slice(0, length).join('').replace(/、$/, '')}…` : text;
  }
}
