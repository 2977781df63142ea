import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class TrimService {
  /** The text without white space around it; null when there is none. */
  clear(text: string | null | undefined): string | null {
    return text ? text.trim() : null;
  }
}
