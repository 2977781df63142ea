import { Injectable } from '@angular/core';
import { type BookingResult } from './booking-result';

/** Tells the host where the user wants to go on leaving the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingExit {
  /** A page calls this when the user leaves the package. Only the first call after `nextResult()` counts. */
  finishFun: (result: BookingResult) => void = () => {};

  /** Resolves when the user leaves the package. An earlier promise that is still pending never resolves then. */
  nextResult(): Promise<BookingResult> {
    return new Promise((finish) => (this.finishFun = finish));
  }
}
