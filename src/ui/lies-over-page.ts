import { DestroyRef, afterNextRender, inject } from '@angular/core';
import { PagePlace } from '@app/navigation';

/**
 * For a component that covers the content of its page: when the user goes back, `close` is called first, and the page
 * stays.
 */
export function liesOverPage(close: () => void): void {
  const place = inject(PagePlace, { optional: true });
  const owner = inject(DestroyRef);
  afterNextRender(() => place && owner.onDestroy(place.layOver(close)));
}
