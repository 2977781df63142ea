import { DestroyRef, ElementRef, inject } from '@angular/core';
import { isShown } from '@shared/is-shown';
import { inTime } from '@shared/patience';
import { apart } from '@shared/work';

const pause = 5000;

/**
 * Asks for orders again for as long as `isAtWork` says that a supplier is busy with one, and their page is on screen:
 * whoever waits for a ticket sees it come. Call it where `inject` works.
 */
export function lookAgain(isAtWork: () => boolean, look: () => Promise<unknown>): void {
  const isSeen = watched();
  let isLooking = false;
  const tick = async () => {
    if (isLooking || !isAtWork() || !isSeen()) return;
    isLooking = true;
    // A look that gets no answer is not the last one.
    await inTime(look()).catch(console.error);
    isLooking = false;
  };
  const timer = apart(() => setInterval(() => void tick(), pause));
  inject(DestroyRef).onDestroy(() => clearInterval(timer));
}

/** The user comes back to the app, or the servers do: nobody has told the app what changed meanwhile. */
const returns = ['visibilitychange', 'CONNECT_AGAIN'];

/**
 * Has a page on which others have a say look again when the user comes back to the app, or the servers do. When the
 * user comes back to the page within the app, `pageWillEnter` does. Call it where `inject` works.
 */
export function lookOnReturn(look: () => unknown): void {
  const isSeen = watched();
  const back = () => void (isSeen() && look());
  apart(() => returns.forEach((event) => document.addEventListener(event, back)));
  inject(DestroyRef).onDestroy(() => returns.forEach((event) => document.removeEventListener(event, back)));
}

/** Tells whether the page is on screen, and the app in front. */
function watched(): () => boolean {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  return () => !document.hidden && isShown(element.closest('[data-page]'));
}
