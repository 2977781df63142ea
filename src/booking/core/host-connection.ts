import { Injectable } from '@angular/core';
import { FirstUse } from '@shared/first-use';

/**
 * Lets the host app configure the booking package when the package is first used, through
 * `BookingService.bookingConfig`. No other file of the package is loaded when the app starts.
 */
@Injectable({ providedIn: 'root' })
export class HostConnection extends FirstUse {}
