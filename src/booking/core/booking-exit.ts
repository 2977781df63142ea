import { Injectable } from '@angular/core';
import { type BookingResult } from './booking-result';

/** Tells the host app which page to open when the user leaves the booking pages. */
@Injectable({ providedIn: 'root' })
export class BookingExit {
  /**
   * A booking page calls this when the user leaves with a result. After each call of `nextResult()`, only the first
   * call counts.
   */
  finishFun: (result: BookingResult) => void = () => {};

  /**
   * Resolves when the user leaves the booking pages with a result. If it is called again before that, the earlier
   * promise never resolves.
   */
  nextResult(): Promise<BookingResult> {
    return new Promise((finish) => (this.finishFun = finish));
  }
}
