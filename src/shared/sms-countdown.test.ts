/*
 * Runs the countdown on fake timers, moving the clock both with and without its ticks.
 */
import { SmsCountdown } from './sms-countdown';

describe('SmsCountdown', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('counts down 90 seconds by the clock, and then shows the button again', () => {
    const countdown = new SmsCountdown();
    countdown.beginCountDown();
    expect(countdown).toMatchObject({ showCount: true, beginNum: 90 });
    // Tick 90 only sets `beginNum` to 0; the tick after it finds 0 and stops.
    vi.advanceTimersByTime(90_000);
    expect(countdown).toMatchObject({ showCount: true, beginNum: 0 });
    vi.advanceTimersByTime(1000);
    expect(countdown.showCount).toBe(false);
  });

  it("ends in time after a phone's standby, and isn't ended early by an older countdown", () => {
    const countdown = new SmsCountdown();
    countdown.beginCountDown();
    // Moves the clock without firing ticks, so the next one computes 90 - 301 seconds, held at 0.
    vi.setSystemTime(Date.now() + 300_000);
    vi.advanceTimersByTime(1000);
    expect(countdown.beginNum).toBe(0);

    countdown.beginCountDown();
    vi.advanceTimersByTime(10_000);
    expect(countdown).toMatchObject({ showCount: true, beginNum: 80 });
  });
});
