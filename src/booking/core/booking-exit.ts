import { Injectable } from '@angular/core';
import { type BookingResult } from './booking-result';

/** Tells the host app which page the user wants to see after leaving the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingExit {
  /**
   * A page calls this when the user leaves the package. After each call of `nextResult()`, only the first call counts.
   */
  finishFun: (result: BookingResult) => void = () => {};

  /**
   * Resolves when the user leaves the package. If it is called again before that, the earlier promise never resolves.
   */
  nextResult(): Promise<BookingResult> {
    return new Promise((finish) => (this.finishFun = finish));
  }
}
