import { HttpErrorResponse } from '@angular/common/http';
import { type ErrorHandler, Injectable, inject } from '@angular/core';
import { NotRenewed } from '@shared/app-file';
import { deviceId } from '@shared/login-keys';
import { AliyunLogger } from '@shared/remote-log';
import { LoginEnded } from '@shared/work';

/**
 * Takes every error that no page handles: records it and reports it as uncaught, once. It throws nothing again: inside
 * Angular that would make the screen be checked anew, and a template that can't be shown would fail without end.
 */
@Injectable({ providedIn: 'root' })
export class ErrorLogger implements ErrorHandler {
  private readonly log = inject(AliyunLogger);
  /** Each check of a broken template makes a new error, which has nothing new to say. */
  private readonly seen = new Set<unknown>();

  handleError(error: unknown): void {
    // What a promise was rejected with, if nobody caught it.
    const cause = isObject(error) && 'rejection' in error ? error.rejection : error;
    // Nobody waits for this any more, or they have been asked.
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
    // Older web views have no such function.
    (window.reportError ?? console.error)(error);
  }
}

/** The message of an error, or the text form of what has none. */
export function textOf(error: unknown): string {
  const { message } = (error ?? {}) as { message?: unknown };
  if (message) return String(message);
  return isObject(error) ? JSON.stringify(error) : String(error);
}

function isObject(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}
