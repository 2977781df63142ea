import { Injectable } from '@angular/core';
import { FirstUse } from '@shared/first-use';

/** The one file of the package that is part of the app's start. The host connects through `BusinessCarService.config`. */
@Injectable({ providedIn: 'root' })
export class HostConnection extends FirstUse {}
