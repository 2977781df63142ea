import { Injectable } from '@angular/core';
import { RefusalAlerts, hasCode } from '@ui/refusal-alerts';

const alertedCodes = { 400: 400, 500: 501 };

/** Whether the interceptor has already shown this failure in an alert. */
export const wasAlerted = (error: unknown): boolean => hasCode(error, alertedCodes);

@Injectable({ providedIn: 'root' })
export class NoopInterceptorService extends RefusalAlerts {
  protected readonly alertedCodes = alertedCodes;
}
