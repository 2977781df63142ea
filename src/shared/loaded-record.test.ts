/*
 * Tests how a record moves between its states when loads succeed, fail, time out or overlap. Most
 * tests start a load through `recordOf`, settle it by hand and then compare the state, value and
 * error. `noteOutcome` stands for an order or approval that makes earlier values outdated, and
 * fake timers drive the timeouts.
 */
import { LoadedRecord, type LoadedRecordOptions } from './loaded-record';
import { noteOutcome } from './outcomes';

/** A `LoadedRecord` whose requests the test answers, in any order. */
function recordOf<T>(options?: LoadedRecordOptions<T>) {
  // One entry for each request, in the order in which they started, so a test can also settle an
  // older one.
  const loads: { answer(value: T | null): void; fail(error: unknown): void }[] = [];
  const record = new LoadedRecord<T>(() => new Promise((answer, fail) => loads.push({ answer, fail })), options);
  // Settles the newest request. The argument `loading` is evaluated before the call, so
  // `end('answer', value, record.reload())` starts the load first and then answers it.
  const end = (how: 'answer' | 'fail', value: unknown, loading: Promise<void>) => {
    loads.at(-1)![how](value as T);
    return loading;
  };
  return { record, loads, end };
}

// Each failed load is logged, which would clutter the test output.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

// The value 0 is data, although it's falsy. A list with only null is empty, because null items are
// removed before the state is derived.
it.each([
  [{ id: 1 }, 'filled'],
  [0, 'filled'],
  [null, 'empty'],
  [[], 'empty'],
  ['无', 'empty'],
  [[null], 'empty'],
])('is loading until the answer %j makes it %s', async (value, state) => {
  const { record, end } = recordOf({ isEmpty: (answer) => answer === '无' });
  expect(record.state).toBe('loading');
  await end('answer', value, record.reload());
  expect([record.state, record.loading]).toEqual([state, false]);
});

it('can be retried after a failure, and keeps the old value when a later load fails', async () => {
  const failed = vi.fn();
  const spinner = { target: { complete: vi.fn() } };
  const { record, end } = recordOf<string>({ failed });
  await end('fail', '断网', record.reload());
  expect(record.state).toBe('failed');

  // A retry clears the error at once. With no value and no finished load, the state goes back to
  // loading.
  const retried = record.retry();
  expect(record.state).toBe('loading');
  await end('answer', '订单', retried);
  await end('fail', '又断网', record.reload(spinner));
  expect(record).toMatchObject({ state: 'filled', value: '订单', error: '又断网', loading: false });
  expect(failed.mock.calls).toEqual([['断网'], ['又断网']]);
  expect(spinner.target.complete).toHaveBeenCalledOnce();
});

it("removes a value from before an approval if the new value can't be loaded", async () => {
  const { record, end } = recordOf<string>();
  await end('answer', '等待审批', record.reload());
  noteOutcome();
  await end('fail', '断网', record.reload());
  expect(record).toMatchObject({ state: 'failed', value: undefined });
  // A successful load makes the value fresh again, so the next failure keeps it on screen.
  await end('answer', '审批通过', record.retry());
  await end('fail', '断网', record.reload());
  expect(record).toMatchObject({ state: 'filled', value: '审批通过' });
});

it('keeps the results in `arrived` only for the next retry, and not after an order, an approval or the like', async () => {
  const given: object[] = [];
  const record = new LoadedRecord<{ plan: string; costs: number }>(async (arrived) => {
    // A copy, because the loader adds `plan` to the same object right afterwards.
    given.push({ ...arrived });
    arrived.plan = '北京';
    if (given.length < 5) throw new Error('断网');
    return { plan: '北京', costs: 800 };
  });
  await record.reload();
  expect(record).toMatchObject({ state: 'failed', arrived: { plan: '北京' } });
  await record.retry();
  await record.reload();
  noteOutcome();
  await record.retry();
  await record.retry();
  await record.retry();
  // The second call is a retry and gets the plan. The third is a reload and starts empty, as does
  // the fourth, a retry after `noteOutcome`. The fifth gets the plan again and succeeds, which
  // clears `arrived` for the sixth.
  expect(given).toEqual([{}, { plan: '北京' }, {}, {}, { plan: '北京' }, {}]);
});

it('fails after a timeout, and still shows a late answer', async () => {
  vi.useFakeTimers();
  const { record, loads } = recordOf<string>();
  const spinner = { target: { complete: vi.fn() } };
  const loading = record.reload(spinner);
  // One millisecond before the limit of 20 seconds, nothing may have ended yet.
  await vi.advanceTimersByTimeAsync(19_999);
  expect(record.state).toBe('loading');
  expect(spinner.target.complete).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(spinner.target.complete).toHaveBeenCalled();
  expect(record).toMatchObject({ state: 'failed', loading: false, error: new Error('连接超时，请重试') });
  loads[0].answer('订单');
  await loading;
  expect(record).toMatchObject({ state: 'filled', error: undefined });
  // The late answer must leave no timer behind that would set an error afterwards.
  vi.advanceTimersByTime(60_000);
  expect(record.error).toBeUndefined();
  vi.useRealTimers();
});

it('fails after one second if the phone is offline, and still shows an answer that arrives', async () => {
  vi.useFakeTimers();
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  const failed = vi.fn();
  const { record, loads } = recordOf<string>({ failed });
  const loading = record.reload();
  vi.advanceTimersByTime(1000);
  expect(record).toMatchObject({ state: 'failed', error: new Error('网络连接失败,请稍后重试') });
  // The load was already reported as failed, so this second failure must not call `failed` again.
  loads[0].fail(new Error('503'));
  await loading;
  expect(failed).toHaveBeenCalledOnce();

  const again = record.retry();
  vi.advanceTimersByTime(5000);
  loads[1].answer('订单');
  await again;
  expect(record).toMatchObject({ state: 'filled', error: undefined });

  online.mockReturnValue(true);
  // Never answered, so only the timers can end this load. It outlasts five seconds online, then
  // fails within a second once the connection is lost.
  void record.restart();
  vi.advanceTimersByTime(5000);
  expect(record.state).toBe('loading');
  online.mockReturnValue(false);
  vi.advanceTimersByTime(1000);
  expect(record.state).toBe('failed');
  online.mockRestore();
  vi.useRealTimers();
});

it.each(['answer', 'fail'] as const)('ignores an older load that ends late (%s)', async (how) => {
  const { record, loads, end } = recordOf<string>();
  await end('answer', '甲', record.reload());
  const former = record.reload();
  const newer = record.restart();
  // Index 1 is the load before the restart, since index 0 gave 甲. Its end must neither fill the
  // record nor stop the loading of the newer one.
  loads[1][how]('旧');
  await former;
  expect(record).toMatchObject({ state: 'loading', value: undefined, loading: true });
  await end('answer', '乙', newer);
  expect(record).toMatchObject({ state: 'filled', value: '乙', error: undefined });
});
