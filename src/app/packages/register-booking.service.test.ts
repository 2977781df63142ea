import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Staff } from '@models/staff/staff';
import { EventBus } from '@shared/event-bus';
import { RegisterBookingService } from './register-booking.service';

it('asks for a new booking token when the old one has run out or its user has left', async () => {
  vi.useFakeTimers();
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue({ id: 's1' } as Staff);
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const booking = TestBed.inject(RegisterBookingService);
  const server = TestBed.inject(HttpTestingController);
  const fetched = async (token: string) => {
    const answer = booking.getToken();
    await vi.advanceTimersByTimeAsync(0);
    const request = server.expectOne(({ url }) => url.endsWith('/api/v1/auth/getToken'));
    expect(request.request.body).toEqual({ staffId: 's1' });
    request.flush({ data: { token, expireMinute: 30 } });
    return answer;
  };

  expect(await fetched('first')).toEqual({ token: 'first' });
  vi.advanceTimersByTime(30 * 60_000 - 1);
  expect(await booking.getToken()).toEqual({ token: 'first' });
  vi.advanceTimersByTime(1);
  expect(await fetched('second')).toEqual({ token: 'second' });
  TestBed.inject(EventBus).publish('login:ended');
  expect(await fetched('third')).toEqual({ token: 'third' });
  vi.useRealTimers();
  vi.restoreAllMocks();
});
