/*
 * Checks that `RegisterBookingService` reuses its token for the same person and requests a new one
 * after `identityChanged`.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Staff } from '@models/staff/staff';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { RegisterBookingService } from './register-booking.service';

afterEach(() => vi.restoreAllMocks());

it('keeps the booking token only while the same person uses the app', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const service = TestBed.inject(RegisterBookingService);
  const requests = TestBed.inject(HttpTestingController);
  const actAs = (id: string) => vi.spyOn(Staff, 'getCurrent').mockResolvedValue(new Staff({ id }));
  // Waits for the request, because `getToken` looks up the staff record before it sends anything.
  // Returns the body, which shows for whom the token was requested.
  const answer = async (token: string) => {
    const request = await vi.waitFor(() => requests.expectOne(({ url }) => url.endsWith('/api/v1/auth/getToken')));
    request.flush({ code: 0, data: { token, expireMinute: 30 } });
    return request.request.body;
  };

  actAs('a');
  // Not awaited yet: it can't finish before `answer` has replied.
  const first = service.getToken();
  expect(await answer('of a')).toEqual({ staffId: 'a' });
  await first;
  // No `answer` here: the token is valid for 30 minutes, and a second request would leave this
  // call waiting until the test times out.
  expect(await service.getToken()).toEqual({ token: 'of a' });

  actAs('b');
  // The event is what drops the token. A different staff record alone wouldn't, since `getToken`
  // checks the held token first.
  TestBed.inject(EventBus).publish(identityChanged);
  const next = service.getToken();
  expect(await answer('of b')).toEqual({ staffId: 'b' });
  expect(await next).toEqual({ token: 'of b' });
});
