/*
 * Checks the two counters behind the loading indicators. The counter per page runs against a fake
 * overlay that records which pages are covered. The counter for list placeholders runs with a real
 * component and fake timers, so its delay takes no real time.
 */
import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/navigation';
import { Work } from '@shared/work';
import { CfLoadingService, LoadingNewService } from './loading-counters';
import { LoadingNew } from './loading.components';

it('each page stays covered until the last of its own operations has ended', () => {
  const covers: string[] = [];
  const loading = () => {
    const name = (Work.current!.from as unknown as { name: string }).name;
    covers.push(name);
    const close = async () => !!covers.splice(covers.indexOf(name), 1);
    // `closed` never resolves here, so the service has to forget a cover through `end()` itself,
    // not through the handler that waits for `closed`.
    return { closed: new Promise(() => {}), close };
  };
  TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: { loading } }] });
  const service = TestBed.inject(CfLoadingService);
  const [form, list] = [{ name: 'form' }, { name: 'list' }].map((place) => {
    const page = { ...place, isGone: false };
    // The service finds the page through `Work.current`, so each call has to run inside a `Work`
    // of its page.
    return (task: () => void) => new Work(page).run(task);
  });

  form(() => service.start());
  // This only raises the level of "form" to 2, which is why "form" appears once in the list below.
  form(() => service.start());
  list(() => service.start());
  expect(covers).toEqual(['form', 'list']);
  // "form" drops from 2 to 1 and stays covered, while "list" drops from 1 to 0.
  form(() => service.end());
  list(() => service.end());
  expect(covers).toEqual(['form']);
  form(() => service.end());
  expect(covers).toEqual([]);
});

it('the placeholder of a list disappears one second after the last operation, unless another one has begun', () => {
  vi.useFakeTimers();
  const fixture = TestBed.createComponent(LoadingNew);
  const isShown = () => {
    // The events only change a field, so the template must be rendered again before the query.
    fixture.detectChanges();
    return !!fixture.nativeElement.querySelector('[role=status]');
  };
  const service = TestBed.inject(LoadingNewService);
  service.start();
  service.start();
  service.end();
  // One of two operations is still running, so `end()` has not even set a timer.
  vi.advanceTimersByTime(5000);
  expect(isShown()).toBe(true);
  service.end();
  vi.advanceTimersByTime(500);
  // The timer from the last `end()` has 500 ms left. When it fires, it finds level 1 and hides
  // nothing.
  service.start();
  vi.advanceTimersByTime(5000);
  expect(isShown()).toBe(true);
  service.end();
  vi.advanceTimersByTime(1000);
  expect(isShown()).toBe(false);
  vi.useRealTimers();
});
