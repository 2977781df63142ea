import { latest } from './latest';
import { type LoadState, type Spinner, spinFor } from './load-state';
import { Freshness } from './outcomes';
import { afterPatience, tooLate } from './patience';
import { toItsEnd } from './work';

export interface LoadedRecordOptions<T> {
  /** Whether an answer has nothing to show. Null, nothing and an empty list never have. */
  isEmpty?: (value: T) => boolean;
  /** An empty place in a list has a meaning. Otherwise it is left out, so that it can't take the page with it. */
  hasGaps?: boolean;
  /** Hears of the newest load's failure, for a page that also shows a toast. */
  failed?: (error: unknown) => void;
}

/**
 * What a page needs to show one record, or a list that comes in one piece; the counterpart of `PagedList`:
 *
 *     readonly order = new LoadedRecord(() => this.orders.get(this.params.orderId));
 *     pageWillEnter() { void this.order.reload(); }
 *
 *     @if (order.value; as order) { … }
 *     <page-state [state]="order.state" [error]="order.error" (retry)="order.retry()" />
 *
 * The operations never reject: a failure stands in `error`, and what was on screen stays, unless something was decided,
 * paid or the like since it came. So does a load without an answer, which still counts when it comes late. Of two loads
 * the newer wins.
 *
 * A load of many parts puts them into `arrived`, from where the next try takes them:
 *
 *     new LoadedRecord<Trip>(async (arrived) => ({ plan: (arrived.plan ??= await this.planOf(id)), … }))
 */
export class LoadedRecord<T> {
  /** Undefined until the first answer, and when there is no such record. */
  value: T | undefined;
  loading = false;
  /** Why the newest load failed, for `errorText`; undefined when it did not. */
  error: unknown;
  /** The parts that have come of a load under way or failed. A page may show them; `retry` asks for the others alone. */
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

  /** For `<page-state>`. What is filled stays so, whatever happens to further loads. */
  get state(): LoadState {
    if (!this.isEmpty) return 'filled';
    if (this.error) return 'failed';
    return this.loaded ? 'empty' : 'loading';
  }

  /** Loads anew. What is on screen stays until the answer is there. */
  reload(spinner?: Spinner): Promise<void> {
    this.arrived = {} as Partial<T>;
    this.arriving = new Freshness();
    return spinFor(this.load(), spinner);
  }

  /** Goes on with what has arrived, unless something was decided, paid or the like since. */
  retry(): Promise<void> {
    return this.arriving.isLost ? this.reload() : this.load();
  }

  private async load(): Promise<void> {
    this.loading = true;
    this.error = undefined;
    const isFresh = this.freshness.begin();
    this.endWait();
    this.endWait = afterPatience(() => this.fail(tooLate()));
    try {
      await this.turn(
        () => toItsEnd(() => this.get(this.arrived)),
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

  /** For who comes back: what was on screen before they ordered, paid or cancelled something goes at once. */
  refresh(): Promise<void> {
    return this.freshness.isLost ? this.restart() : this.reload();
  }

  /** `reload` for another record: the former one goes at once, so nobody takes it for the answer. */
  restart(): Promise<void> {
    this.forget();
    return this.reload();
  }

  /** Nothing is known until the next load. */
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
    if (this.freshness.isLost) this.forget();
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
