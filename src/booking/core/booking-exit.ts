import { Injectable } from '@angular/core';
import { type BookingResult } from './booking-result';

/** Tells the host app which page to open when the user leaves the booking pages. */
@Injectable({ providedIn: 'root' })
export class BookingExit {
  /**
   * Booking pages call this function when the user leaves them. The function resolves the promise of the last
   * `nextResult()`. A second call for the same promise does nothing.
   */
  finishFun: (result: BookingResult) => void = () => {};

  /**
   * Resolves when the user leaves the booking pages with a result, unless `nextResult()` is called again before that.
   */
  nextResult(): Promise<BookingResult> {
    return new Promise((finish) => (this.finishFun = finish));
  }
}
