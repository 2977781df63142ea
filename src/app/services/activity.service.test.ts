/*
 * Runs `running()` against a faked backend and clock, then checks both the returned id and the id
 * noted in localStorage.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ActivityService } from './activity.service';

afterEach(() => vi.useRealTimers());

// The end time is inclusive: 12:00:00 equals the clock and still runs, 11:59:59 is over. An ended
// activity's id is noted all the same.
it.each([
  ['runs', [{ id: 'a1', startDate: '2024-03-01 08:00:00', endDate: '2024-03-31 18:00:00' }], 'a1', 'a1'],
  ['runs until now', [{ id: 'a1', startDate: '2024-03-01', endDate: '2024-03-10 12:00:00' }], 'a1', 'a1'],
  ['is over', [{ id: 'a1', startDate: '2024-02-01', endDate: '2024-03-10 11:59:59' }, { id: 'a2' }], 'a1', undefined],
  ['does not exist', [], 'false', undefined],
  ['does not exist (null)', null, 'false', undefined],
])('finds an activity that %s', async (_, found, noted, running) => {
  // The cases' dates carry no zone, so 12:00:00 meets this moment only when read as UTC+8.
  vi.useFakeTimers({ now: new Date('2024-03-10T12:00:00+08:00') });
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  // Not awaited yet, because the result depends on the reply flushed below.
  const activity = TestBed.inject(ActivityService).running();
  const request = TestBed.inject(HttpTestingController).expectOne(
    './api/v1/java/java-chengfan-activity/activity/execute/findActivity',
  );
  expect(request.request.body).toEqual({ id: '' });
  request.flush(found);
  expect((await activity)?.id).toBe(running);
  expect(localStorage.getItem('activitId')).toBe(noted);
});
