/*
 * Drives caching and retrying with a fake clock. Handlers for rejections are attached before the
 * clock moves; otherwise a promise could reject with nobody listening, which Vitest reports as an
 * error.
 */
import { ERR } from '@api/errors';
import { changeUser } from './work';
import { withRetry, cachedAnswer, answerTimeout, retryAfter } from './timeouts';

it('a cached answer is requested once for all callers, and again after a failure or a timeout', async () => {
  vi.useFakeTimers();
  const ask = vi.fn<() => Promise<number>>();
  const answer = cachedAnswer(ask);
  ask.mockRejectedValueOnce(new Error('503'));
  await expect(answer()).rejects.toThrow('503');

  ask.mockReturnValueOnce(new Promise(() => {}));
  const waiting = [answer(), answer()].map((each) => expect(each).rejects.toThrow('连接超时'));
  await vi.advanceTimersByTimeAsync(answerTimeout);
  await Promise.all(waiting);

  ask.mockResolvedValue(5);
  // Five calls made three requests: the failed one, the shared one that timed out, and the shared
  // one answered with 5.
  expect([await answer(), await answer(), ask.mock.calls.length]).toEqual([5, 5, 3]);
  vi.useRealTimers();
});

describe('a read request', () => {
  const never = () => new Promise<string>(() => {});
  // The timer starts when the try is sent, not when the table is built.
  const after = (milliseconds: number, answer: string | Error) => () =>
    new Promise<string>((resolve, reject) =>
      setTimeout(() => (typeof answer === 'string' ? resolve(answer) : reject(answer)), milliseconds),
    );
  const busy = ERR.SYSTEM_ERROR();
  const refused = ERR.FORBIDDEN();
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // The second try leaves after 5000 ms, or at once after a temporary error. So an answer at 6000
  // beats one at 5000 + 9000 = 14000. In the last case the second try fails at 5100, and the first
  // still counts at 9000.
  it.each([
    ['answered in time', [after(4000, 'one')], 'one', 1],
    ['never answered', [never, after(100, 'two')], 'two', 2],
    ['answered late, but first', [after(6000, 'one'), after(9000, 'two')], 'one', 2],
    ['refused', [after(100, refused)], refused, 1],
    ['refused late', [after(6000, refused), never], refused, 2],
    ['refused by a busy server', [after(100, busy), after(100, 'two')], 'two', 2],
    ['refused twice by a busy server', [after(100, busy), after(100, busy)], busy, 2],
    ['still open when the second try fails', [after(9000, 'one'), after(100, busy)], 'one', 2],
  ])('is sent once or twice when it is %s', async (_, answers, outcome, times) => {
    // The running call is already counted, so the first try takes `answers[0]`.
    const ask = vi.fn(() => answers[ask.mock.calls.length - 1]());
    const heard = withRetry(ask).catch((error) => error);
    await vi.advanceTimersByTimeAsync(30_000);
    expect([await heard, ask.mock.calls.length]).toEqual([outcome, times]);
  });

  it('is not sent again after the user has changed', async () => {
    const ask = vi.fn(never);
    // `withRetry` notes the login here, so the user must change after this line.
    const heard = expect(withRetry(ask)).rejects.toThrow('登录状态已改变');
    changeUser();
    await vi.advanceTimersByTimeAsync(retryAfter);
    await heard;
    expect(ask).toHaveBeenCalledOnce();
  });
});
