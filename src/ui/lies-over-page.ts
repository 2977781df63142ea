import { DestroyRef, afterNextRender, inject } from '@angular/core';
import { PagePlace } from '@app/navigation';

/** For a widget that lies over the content of its page while it is there: every way back closes it first. */
export function liesOverPage(close: () => void): void {
  const place = inject(PagePlace, { optional: true });
  const owner = inject(DestroyRef);
  afterNextRender(() => place && owner.onDestroy(place.layOver(close)));
}
