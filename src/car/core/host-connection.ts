import { Injectable } from '@angular/core';
import { FirstUse } from '@shared/first-use';

/**
 * Lets the host app configure the car package when the package is first used, through `BusinessCarService.config`. No
 * other file of the package is loaded when the app starts.
 */
@Injectable({ providedIn: 'root' })
export class HostConnection extends FirstUse {}
