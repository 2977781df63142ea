import { Injectable } from '@angular/core';
import { type BookingResult } from './booking-result';

/** The way out of the package: its pages say where the user wants to go, and whoever opened them hears it. */
@Injectable({ providedIn: 'root' })
export class BookingExit {
  /** For the page at which the user leaves the package. Only the first call after an entry counts. */
  finishFun: (result: BookingResult) => void = () => {};

  /** Whoever waited before hears nothing any more. */
  nextResult(): Promise<BookingResult> {
    return new Promise((finish) => (this.finishFun = finish));
  }
}
