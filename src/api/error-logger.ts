import { HttpErrorResponse } from '@angular/common/http';
import { type ErrorHandler, Injectable, inject } from '@angular/core';
import { NotRenewed } from '@shared/app-file';
import { deviceId } from '@shared/login-keys';
import { AliyunLogger } from '@shared/remote-log';
import { LoginEnded } from '@shared/work';

/**
 * Logs and reports errors that no page catches. This handler must not throw: Angular would then render the page again,
 * and an error in a template would repeat endlessly.
 */
@Injectable({ providedIn: 'root' })
export class ErrorLogger implements ErrorHandler {
  private readonly log = inject(AliyunLogger);
  /** The logged errors. A broken template throws the same error at each change detection. */
  private readonly seen = new Set<unknown>();

  handleError(error: unknown): void {
    // For an unhandled rejection, zone.js puts the real error into `rejection`.
    const cause = isObject(error) && 'rejection' in error ? error.rejection : error;
    // The login has ended, or the user has refused to reload the app. Neither is a fault.
    if (cause instanceof LoginEnded || cause instanceof NotRenewed) return;
    const reply = cause instanceof HttpErrorResponse ? cause : undefined;
    if (reply && !navigator.onLine) {
      console.error('No Internet Connection');
      return;
    }

    const fault = cause instanceof Error ? cause.stack : cause;
    if (this.seen.has(fault)) return;
    this.seen.add(fault);
    try {
      this.log.error({
        c: textOf(cause),
        l: 'error',
        t: new Date(),
        uid: deviceId.get() ?? null,
        type: reply ? 'client httpRequest' : 'client',
        ...(reply && { status: reply.status }),
      });
    } catch (logging) {
      console.error(logging);
    }
    // Older web views don't have `reportError`.
    (window.reportError ?? console.error)(error);
  }
}

export function textOf(error: unknown): string {
  const { message } = (error ?? {}) as { message?: unknown };
  if (message) return String(message);
  return isObject(error) ? JSON.stringify(error) : String(error);
}

function isObject(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}
