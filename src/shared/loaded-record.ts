import { latest } from './latest';
import { type LoadState, type Spinner, spinFor } from './load-state';
import { Freshness } from './outcomes';
import { onTimeout, timeoutError } from './timeouts';
import { runToEnd } from './work';

export interface LoadedRecordOptions<T> {
  /** Whether the page says that there is no data. It always does for null, undefined and an empty list. */
  isEmpty?: (value: T) => boolean;
  /** Whether null items in a list have a meaning. By default they are removed, because they could break the page. */
  hasGaps?: boolean;
  /** Called when the latest load fails, for a page that also shows a toast. */
  failed?: (error: unknown) => void;
}

/**
 * One record, or a list that the server sends in one piece, with its loading state. For a list in pages, use
 * `PagedList`.
 *
 *     readonly order = new LoadedRecord(() => this.orders.get(this.params.orderId));
 *     pageWillEnter() { void this.order.reload(); }
 *
 *     @if (order.value; as order) { … }
 *     <page-state [state]="order.state" [error]="order.error" (retry)="order.retry()" />
 *
 * The methods never reject. If a load fails, `error` has the reason, and the old value stays on the screen. The old
 * value is only removed after an order, a payment or the like, because it may be outdated. A load without an answer
 * fails after a timeout, but a late answer is still shown. If two loads overlap, only the newer one is shown.
 *
 * A load with several requests can keep their results in `arrived`, so that `retry()` only repeats the failed requests:
 *
 *     new LoadedRecord<Trip>(async (arrived) => ({ plan: (arrived.plan ??= await this.planOf(id)), … }))
 */
export class LoadedRecord<T> {
  /** Undefined before the first answer, and if there is no such record. */
  value: T | undefined;
  loading = false;
  /** Why the latest load failed, for `errorText`. Undefined if it didn't fail. */
  error: unknown;
  /**
   * For a load with several requests: the results that have already arrived. A page can show them before the load ends.
   */
  arrived = {} as Partial<T>;

  private loaded = false;
  private readonly turn = latest();
  private readonly freshness = new Freshness();
  private arriving = new Freshness();
  private endWait = () => {};

  constructor(
    private readonly get: (arrived: Partial<T>) => Promise<T | null | undefined>,
    private readonly options: LoadedRecordOptions<T> = {},
  ) {}

  /** For `<page-state>`. A record that has a value stays `filled`, even if a later load fails. */
  get state(): LoadState {
    if (!this.isEmpty) return 'filled';
    if (this.error) return 'failed';
    return this.loaded ? 'empty' : 'loading';
  }

  /** Loads the record again. The old value stays on the screen until the answer arrives. */
  reload(spinner?: Spinner): Promise<void> {
    this.arrived = {} as Partial<T>;
    this.arriving = new Freshness();
    return spinFor(this.load(), spinner);
  }

  /**
   * Repeats a failed load, but keeps the results in `arrived`. After an order, a payment or the like, these may be
   * outdated, so everything is loaded again.
   */
  retry(): Promise<void> {
    return this.arriving.isStale ? this.reload() : this.load();
  }

  private async load(): Promise<void> {
    this.loading = true;
    this.error = undefined;
    const isFresh = this.freshness.begin();
    this.endWait();
    this.endWait = onTimeout(() => this.fail(timeoutError()));
    try {
      await this.turn(
        () => runToEnd(() => this.get(this.arrived)),
        (value) => {
          this.endWait();
          isFresh();
          this.error = undefined;
          this.value = (this.options.hasGaps ? value : withoutGaps(value)) ?? undefined;
          this.arrived = {} as Partial<T>;
          this.loaded = true;
          this.loading = false;
        },
      );
    } catch (error) {
      this.fail(error);
    }
  }

  /**
   * Call this when the user returns to the page. After an order, a payment or a cancellation, the old value is removed
   * at once.
   */
  refresh(): Promise<void> {
    return this.freshness.isStale ? this.restart() : this.reload();
  }

  /**
   * Like `reload`, but for another record: the old value is removed at once, because it would look like the new one.
   */
  restart(): Promise<void> {
    this.forget();
    return this.reload();
  }

  forget(): void {
    this.value = undefined;
    this.loaded = false;
  }

  private fail(error: unknown): void {
    console.error(error);
    const isTold = !this.loading;
    this.endWait();
    this.error = error ?? new Error();
    this.loaded = this.loading = false;
    if (this.freshness.isStale) this.forget();
    if (!isTold) this.options.failed?.(error);
  }

  private get isEmpty(): boolean {
    const { value } = this;
    return value === undefined || (Array.isArray(value) && !value.length) || !!this.options.isEmpty?.(value);
  }
}

function withoutGaps<T>(value: T): T {
  return Array.isArray(value) && value.some((item) => item == null)
    ? (value.filter((item) => item != null) as T)
    : value;
}
