import { Injectable } from '@angular/core';
import { type BookingResult } from './booking-result';

/** Tells the host app which page the user wants to see after leaving the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingExit {
  /** A page calls this when the user leaves the package. Only the first call after `nextResult()` counts. */
  finishFun: (result: BookingResult) => void = () => {};

  /** Resolves when the user leaves the package. Earlier calls that are still waiting never resolve then. */
  nextResult(): Promise<BookingResult> {
    return new Promise((finish) => (this.finishFun = finish));
  }
}
