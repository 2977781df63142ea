/*
 * Trims text. Missing or empty text gives null, but spaces alone don't.
 */
import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class TrimService {
  clear(text: string | null | undefined): string | null {
    return text ? text.trim() : null;
  }
}
