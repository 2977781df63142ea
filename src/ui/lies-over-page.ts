import { DestroyRef, afterNextRender, inject } from '@angular/core';
import { PagePlace } from '@app/navigation';

/**
 * Call this function in a component that covers the content of its page. When the user goes back, `close` is called and
 * the page stays open.
 */
export function liesOverPage(close: () => void): void {
  const place = inject(PagePlace, { optional: true });
  const owner = inject(DestroyRef);
  afterNextRender(() => place && owner.onDestroy(place.layOver(close)));
}
