import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Staff } from '@models/staff/staff';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { RegisterBookingService } from './register-booking.service';

afterEach(() => vi.restoreAllMocks());

it('keeps the booking token for the staff member whom it stands for, and only while they use the app', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const service = TestBed.inject(RegisterBookingService);
  const requests = TestBed.inject(HttpTestingController);
  const actAs = (id: string) => vi.spyOn(Staff, 'getCurrent').mockResolvedValue(new Staff({ id }));
  const answer = async (token: string) => {
    const request = await vi.waitFor(() => requests.expectOne(({ url }) => url.endsWith('/api/v1/auth/getToken')));
    request.flush({ code: 0, data: { token, expireMinute: 30 } });
    return request.request.body;
  };

  actAs('a');
  const first = service.getToken();
  // The answer comes after the user has changed to another company.
  actAs('b');
  expect(await answer('of a')).toEqual({ staffId: 'a' });
  expect(await first).toEqual({ token: 'of a' });
  const second = service.getToken();
  expect(await answer('of b')).toEqual({ staffId: 'b' });
  await second;
  expect(await service.getToken()).toEqual({ token: 'of b' });

  TestBed.inject(EventBus).publish(identityChanged);
  const next = service.getToken();
  await answer('anew');
  expect(await next).toEqual({ token: 'anew' });
});
