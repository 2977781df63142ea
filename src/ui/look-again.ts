import { DestroyRef, ElementRef, inject } from '@angular/core';
import { apart } from '@shared/work';

const pause = 5000;

/**
 * Asks for orders again for as long as `isAtWork` says that a supplier is busy with one, and their page is on screen:
 * whoever waits for a ticket sees it come. Call it where `inject` works.
 */
export function lookAgain(isAtWork: () => boolean, look: () => Promise<unknown>): void {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const isSeen = () => !document.hidden && !!element.closest('[data-page]')?.checkVisibility();
  let isLooking = false;
  const tick = async () => {
    if (isLooking || !isAtWork() || !isSeen()) return;
    isLooking = true;
    await look();
    isLooking = false;
  };
  const timer = apart(() => setInterval(() => void tick(), pause));
  inject(DestroyRef).onDestroy(() => clearInterval(timer));
}
