import { HttpErrorResponse } from '@angular/common/http';
import { type ErrorHandler, Injectable, inject } from '@angular/core';
import { deviceId } from '@shared/login-keys';
import { AliyunLogger } from '@shared/remote-log';
import { LoginEnded } from '@shared/work';

/** Takes every error that no page handles: records it, and passes it on to the web view. */
@Injectable({ providedIn: 'root' })
export class ErrorLogger implements ErrorHandler {
  private readonly log = inject(AliyunLogger);
  /** What is thrown on from an event handler comes back here once more. */
  private readonly seen = new WeakSet<object>();

  handleError(error: unknown): void {
    // What a promise was rejected with, if nobody caught it.
    const cause = isObject(error) && 'rejection' in error ? error.rejection : error;
    // Nobody waits for this any more.
    if (cause instanceof LoginEnded) return;
    const reply = cause instanceof HttpErrorResponse ? cause : undefined;
    if (reply && !navigator.onLine) {
      console.error('No Internet Connection');
      return;
    }

    if (isObject(error)) {
      if (this.seen.has(error)) throw error;
      this.seen.add(error);
    }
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
    console.error(error);
    throw error;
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
