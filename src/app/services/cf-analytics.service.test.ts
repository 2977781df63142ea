/*
 * Makes one event fail on both of its ways, over HTTP and through the App Center plugin, and
 * checks that each service still got it. The two logged errors show that neither failure stopped
 * the other call or reached the caller.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AnalyticsPlugins } from '@app/platform/analytics-plugins';
import { CFAnalytics } from './cf-analytics.service';

it('sends an event to both services, even if one of them fails', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const trackInAppCenter = vi.fn().mockRejectedValue('broken');
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: AnalyticsPlugins, useValue: { hasAppCenter: true, trackInAppCenter } },
    ],
  });
  TestBed.inject(CFAnalytics).tractEvent('login', { from: 'sms' });
  const request = TestBed.inject(HttpTestingController).expectOne('./proj/svr-analytics/event');
  expect(request.request.body).toEqual({ value: { from: 'sms' }, app: 'chengfan-v2', eventKey: 'login' });
  request.flush('', { status: 500, statusText: 'No' });
  expect(trackInAppCenter).toHaveBeenCalledWith('login', { from: 'sms' });
  // `tractEvent` returns no promise to wait for, so the test polls. Restoring the mocks earlier
  // would lose the calls counted here.
  await vi.waitFor(() => expect(console.error).toHaveBeenCalledTimes(2));
  vi.restoreAllMocks();
});
