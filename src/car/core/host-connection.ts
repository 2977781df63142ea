import { Injectable } from '@angular/core';
import { FirstUse } from '@shared/first-use';

/**
 * When the car package is first used, the host app configures it through `BusinessCarService.config`. When the app
 * starts, only this file of the package is loaded.
 */
@Injectable({ providedIn: 'root' })
export class HostConnection extends FirstUse {}
