import { effect, untracked } from '@angular/core';
import { LoadedRecord } from '@shared/loaded-record';

/**
 * What a widget looks up for its inputs, at first and whenever they change. Make it where `inject` works:
 *
 *     protected readonly orders = loadedFor(this.tripId, (id) => this.service.ordersOf(id));
 */
export function loadedFor<I, T>(input: () => I, load: (input: I) => Promise<T | null | undefined>): LoadedRecord<T> {
  const record = new LoadedRecord(() => load(untracked(input)));
  effect(() => {
    input();
    untracked(() => void record.reload());
  });
  return record;
}
