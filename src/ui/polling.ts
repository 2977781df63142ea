import { DestroyRef, ElementRef, inject } from '@angular/core';
import { isShown } from '@shared/is-shown';
import { withTimeout } from '@shared/timeouts';
import { runDetached } from '@shared/work';

const pause = 5000;

/**
 * Calls `look` every 5 seconds while `isInProgress()` is true and the page is visible, for example until a supplier has
 * issued a ticket. Call this function where `inject` works.
 */
export function pollWhile(isInProgress: () => boolean, look: () => Promise<unknown>): void {
  const isSeen = watched();
  let isLooking = false;
  const tick = async () => {
    if (isLooking || !isInProgress() || !isSeen()) return;
    isLooking = true;
    // Without the timeout, a request that never gets an answer would stop the polling.
    await withTimeout(look()).catch(console.error);
    isLooking = false;
  };
  const timer = runDetached(() => setInterval(() => void tick(), pause));
  inject(DestroyRef).onDestroy(() => clearInterval(timer));
}

/** The user returns to the app, or the connection to the servers is back. */
const returns = ['visibilitychange', 'CONNECT_AGAIN'];

/**
 * Calls `look` when the user returns to the app, or when the connection is back, because other people may have changed
 * the data. When the user returns from another page of the app, `pageWillEnter` is called instead. Call this function
 * where `inject` works.
 */
export function reloadOnReturn(look: () => unknown): void {
  const isSeen = watched();
  const back = () => void (isSeen() && look());
  runDetached(() => returns.forEach((event) => document.addEventListener(event, back)));
  inject(DestroyRef).onDestroy(() => returns.forEach((event) => document.removeEventListener(event, back)));
}

/** Returns a function that says whether the page is visible and the app is in the foreground. */
function watched(): () => boolean {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  return () => !document.hidden && isShown(element.closest('[data-page]'));
}
