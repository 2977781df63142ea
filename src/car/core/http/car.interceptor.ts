import { Injectable } from '@angular/core';
import { RefusalAlerts } from '@ui/refusal-alerts';

@Injectable({ providedIn: 'root' })
export class NoopInterceptorService extends RefusalAlerts {
  protected readonly alertedCodes = { 400: 400, 500: 501 };
}
