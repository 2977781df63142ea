import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class TrimService {
  /** Removes white space around the text. Returns null if the text is empty or missing. */
  clear(text: string | null | undefined): string | null {
    return text ? text.trim() : null;
  }
}
