import { latest } from './latest';
import { type LoadState, type Spinner, spinFor } from './load-state';
import { Freshness } from './outcomes';
import { onTimeout, timeoutError } from './timeouts';
import { runToEnd } from './work';

export interface LoadedRecordOptions<T> {
  /** Whether the value counts as no data. Null, undefined and an empty list always do. */
  isEmpty?: (value: T) => boolean;
  /** Keeps null items in a list. By default they are removed, because they could break the page. */
  hasGaps?: boolean;
  /** Called when the latest load fails, for example to show a toast. */
  failed?: (error: unknown) => void;
}

/**
 * A record, or a list that arrives in one piece, with its loading state. For a list in pages, use `PagedList`.
 *
 *     readonly order = new LoadedRecord(() => this.orders.get(this.params.orderId));
 *     pageWillEnter() { void this.order.reload(); }
 *
 *     @if (order.value; as order) { … }
 *     <page-state [state]="order.state" [error]="order.error" (retry)="order.retry()" />
 *
 * The methods never reject. If a load fails, `error` has the reason. The old value stays on screen, unless an order, a
 * payment or the like may have outdated it. An answer that arrives after a timeout is still shown. If two loads
 * overlap, only the newer one is shown.
 *
 * A load with several requests can keep their results in `arrived`, so `retry()` only repeats the failed requests:
 *
 *     new LoadedRecord<Trip>(async (arrived) => ({ plan: (arrived.plan ??= await this.planOf(id)), … }))
 */
export class LoadedRecord<T> {
  /** Undefined before the first answer, and if there is no such record. */
  value: T | undefined;
  loading = false;
  /** Why the latest load failed, for `errorText`. */
  error: unknown;
  /** The results so far of a load with several requests. A page can show them before the load ends. */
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

  /** For `<page-state>`. If a later load fails, stays `filled` while the old value is shown. */
  get state(): LoadState {
    if (!this.isEmpty) return 'filled';
    if (this.error) return 'failed';
    return this.loaded ? 'empty' : 'loading';
  }

  /** The old value stays on screen until the answer arrives. */
  reload(spinner?: Spinner): Promise<void> {
    this.arrived = {} as Partial<T>;
    this.arriving = new Freshness();
    return spinFor(this.load(), spinner);
  }

  /**
   * Repeats a failed load, without the requests whose results are in `arrived`. After an order, a payment or the like,
   * repeats all requests, because these results may be outdated.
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
   * Call this when the user returns to the page. After an order, a payment or a cancellation, removes the old value at
   * once.
   */
  refresh(): Promise<void> {
    return this.freshness.isStale ? this.restart() : this.reload();
  }

  /** Like `reload`, but for another record: removes the old value at once, because it would look like the new one. */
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
