/*
 * Checks the countdown against a faked clock that starts at `now`. The tests create the object
 * first, because it remembers the time of its creation as the opening of the page, and then move
 * the clock so that its interval ticks.
 */
import { PaymentCountdown } from './pay-window';

describe('the countdown of a payment', () => {
  const now = Date.parse('2030-01-01T08:00:00Z');
  beforeEach(() => vi.useFakeTimers({ now }));
  afterEach(() => vi.useRealTimers());

  // Created at 07:56:02, a trade ends at 08:01:02, so at 08:00:01 there are 61 seconds left.
  // Created 299 seconds before `now`, it has exactly 0 left after one second, which already counts
  // as over.
  it.each([
    ['half a second ahead', now + 500, '4分59秒', false],
    ['as a text', '2030-01-01T07:56:02Z', '1分1秒', false],
    ['almost over', now - 298_600, '0分0秒', false],
    ['over', now - 299_000, '', true],
    ['of last month, on a phone whose time is ahead', now - 30 * 86_400_000, '4分59秒', false],
    ['of next month, on a phone whose time is behind', now + 30 * 86_400_000, '4分59秒', false],
    ['missing', undefined, '4分59秒', false],
    ['null', null, '', false],
  ])('with a creation date %s, shows the right time after a second', (_, createDate, timeDownMsg, isTimeOut) => {
    const window = new PaymentCountdown();
    window.initTimer(createDate);
    expect(window).toMatchObject({ timeDownMsg: '', isTimeOut: false });
    vi.advanceTimersByTime(1000);
    expect(window).toMatchObject({ timeDownMsg, isTimeOut });
  });

  it.each([
    ['a minute before the page was opened', -60_000, 3, '0分59秒', false],
    ['a minute before the page was opened', -60_000, 6, '', true],
    ["last month, according to the phone's clock", -30 * 86_400_000, 3, '1分59秒', false],
    ["last month, according to the phone's clock", -30 * 86_400_000, 6, '', true],
  ])('of a trade created %s keeps running while its record is loading', (_, made, minutes, timeDownMsg, isTimeOut) => {
    const window = new PaymentCountdown();
    vi.advanceTimersByTime(minutes * 60_000);
    // The trade from last month counts from the opening instead: 300 seconds less 181 leave 119,
    // or 1分59秒.
    window.initTimer(now + made);
    vi.advanceTimersByTime(1000);
    expect(window).toMatchObject({ timeDownMsg, isTimeOut });
  });

  it("stops, and doesn't start on a page that was closed", () => {
    const [running, late] = [new PaymentCountdown(), new PaymentCountdown()];
    running.initTimer(now);
    vi.advanceTimersByTime(2000);
    running.stop();
    late.stop();
    late.initTimer(now);
    // Zero timers prove both that `stop` cleared the running interval and that the late
    // `initTimer` set none.
    expect(vi.getTimerCount()).toBe(0);
    expect(running.timeDownMsg).toBe('4分58秒');
  });
});
