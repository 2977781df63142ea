/*
 * Drives one kept question through a rejection, a timeout and a success under fake timers,
 * checking when it is asked again.
 */
import { keptOnceKnown, patience } from './patience';

it('asks once for all, but again after a failure and for an answer that never comes', async () => {
  vi.useFakeTimers();
  const ask = vi.fn<() => Promise<number>>();
  const answer = keptOnceKnown(ask);
  ask.mockRejectedValueOnce(new Error('503'));
  await expect(answer()).rejects.toThrow('503');

  ask.mockReturnValueOnce(new Promise(() => {}));
  const waiting = [answer(), answer()].map((each) => expect(each).rejects.toThrow('连接超时'));
  await vi.advanceTimersByTimeAsync(patience);
  await Promise.all(waiting);

  ask.mockResolvedValue(5);
  // The third call gives 5 and is kept, so the second `answer()` here asks nothing.
  expect([await answer(), await answer(), ask.mock.calls.length]).toEqual([5, 5, 3]);
  vi.useRealTimers();
});
