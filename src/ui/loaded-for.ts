import { effect, untracked } from '@angular/core';
import { LoadedRecord, type LoadedRecordOptions } from '@shared/loaded-record';

/**
 * Loads data for a component's input, at first and whenever the input changes. Call this function where `inject` works:
 *
 *     protected readonly orders = loadedFor(this.tripId, (id) => this.service.ordersOf(id));
 */
export function loadedFor<I, T>(
  input: () => I,
  load: (input: I) => Promise<T | null | undefined>,
  options?: LoadedRecordOptions<T>,
): LoadedRecord<T> {
  const record = new LoadedRecord(() => load(untracked(input)), options);
  effect(() => {
    input();
    untracked(() => void record.reload());
  });
  return record;
}
