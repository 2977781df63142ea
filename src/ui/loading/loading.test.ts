import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EventBus, topic } from '@shared/event-bus';
import { CfLoadingService, LoadingNewService } from './loading-counters';
import { CfLoading, LoadingNew } from './loading.components';

describe('loading counter', () => {
  let published: string[];
  let loading: CfLoadingService;

  beforeEach(() => {
    vi.useFakeTimers();
    published = [];
    const bus = TestBed.inject(EventBus);
    for (const name of ['showLoading', 'hideLoading'])
      bus.subscribe(topic(name), () => published.push(name), TestBed.inject(DestroyRef));
    loading = TestBed.inject(CfLoadingService);
  });
  afterEach(() => vi.useRealTimers());

  it('hides a second after the last of nested operations', () => {
    loading.start();
    loading.start();
    loading.end();
    vi.advanceTimersByTime(5000);
    expect(published).toEqual(['showLoading']);
    loading.end();
    vi.advanceTimersByTime(999);
    expect(published).toEqual(['showLoading']);
    vi.advanceTimersByTime(1);
    expect(published).toEqual(['showLoading', 'hideLoading']);
  });

  it('stays when the next operation starts within that second', () => {
    loading.start();
    loading.end();
    vi.advanceTimersByTime(500);
    loading.start();
    vi.advanceTimersByTime(5000);
    expect(published).toEqual(['showLoading', 'showLoading']);
  });

  it('hides at once when cleared, and a late end hides again', () => {
    loading.clear();
    expect(published).toEqual([]);
    loading.start();
    loading.start();
    loading.clear();
    expect(published).toEqual(['showLoading', 'hideLoading']);
    loading.end();
    vi.advanceTimersByTime(1000);
    expect(published).toEqual(['showLoading', 'hideLoading', 'hideLoading']);
  });

  it('forgets when reset and leaves the element as it is', () => {
    loading.start();
    loading.reset();
    loading.clear();
    expect(published).toEqual(['showLoading']);
    loading.end();
    vi.advanceTimersByTime(1000);
    expect(published).toEqual(['showLoading', 'hideLoading']);
  });
});

it('drives the overlay and the element of lists apart from each other', () => {
  vi.useFakeTimers();
  const overlay = TestBed.createComponent(CfLoading);
  const inPage = TestBed.createComponent(LoadingNew);
  const shown = () =>
    [overlay, inPage].map((fixture) => {
      fixture.detectChanges();
      return !!fixture.nativeElement.querySelector('[role=status]');
    });
  expect(shown()).toEqual([false, true]);
  TestBed.inject(CfLoadingService).start();
  expect(shown()).toEqual([true, true]);
  TestBed.inject(LoadingNewService).end();
  vi.advanceTimersByTime(1000);
  expect(shown()).toEqual([true, false]);
  vi.useRealTimers();
});
