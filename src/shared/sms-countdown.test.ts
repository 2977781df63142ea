import { SmsCountdown } from './sms-countdown';

describe('SmsCountdown', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('counts 90 seconds by the clock, shows 0 and gives the button back', () => {
    const countdown = new SmsCountdown();
    countdown.beginCountDown();
    expect(countdown).toMatchObject({ showCount: true, beginNum: 90 });
    vi.advanceTimersByTime(90_000);
    expect(countdown).toMatchObject({ showCount: true, beginNum: 0 });
    vi.advanceTimersByTime(1000);
    expect(countdown.showCount).toBe(false);
  });

  it('is not stretched by a phone that slept, nor cut short by an earlier count', () => {
    const countdown = new SmsCountdown();
    countdown.beginCountDown();
    vi.setSystemTime(Date.now() + 300_000);
    vi.advanceTimersByTime(1000);
    expect(countdown.beginNum).toBe(0);

    countdown.beginCountDown();
    vi.advanceTimersByTime(10_000);
    expect(countdown).toMatchObject({ showCount: true, beginNum: 80 });
  });
});
