// Nothing in the app uses this yet.
import { type OnChanges, SimpleChange } from '@angular/core';

/**
 * Calls the page's `ngOnChanges` after every change of a property, as Angular does for an input: `@Watch() city = '';`.
 * The first value counts, too.
 */
export function Watch() {
  return (page: OnChanges, property: string): void => {
    const held = `$$watched$${property}`;
    Object.defineProperty(page, property, {
      configurable: true,
      enumerable: true,
      get(this: Record<string, unknown>) {
        return this[held];
      },
      set(this: Record<string, unknown> & OnChanges, value: unknown) {
        const former = this[held];
        if (value === former) return;
        this[held] = value;
        this.ngOnChanges({ [property]: new SimpleChange(former, value, false) });
      },
    });
  };
}
