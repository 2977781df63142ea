/*
 * Plays a phone that loses and regains its connection, by calling the handlers that
 * `NetworkService` registers. Fake timers step through its delay of one second.
 */
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NetworkState } from '@app/platform/network-state';
import { EventBus } from '@shared/event-bus';
import { NetworkService, networkOffline, networkOnline } from './network.service';

it('reports a lasting loss of the connection and its return, once each', () => {
  vi.useFakeTimers();
  let lose!: () => void;
  let regain!: () => void;
  const phone = {
    type: 'none',
    onDisconnect: (handler: () => void) => (lose = handler),
    onConnect: (handler: () => void) => (regain = handler),
  };
  TestBed.configureTestingModule({ providers: [{ provide: NetworkState, useValue: phone }] });
  const told: string[] = [];
  for (const topic of [networkOffline, networkOnline]) {
    TestBed.inject(EventBus).subscribe(topic, () => told.push(topic.name), TestBed.inject(DestroyRef));
  }
  TestBed.inject(NetworkService).initializeNetworkEvents();

  // The type is `wifi` again when the second is over, so no loss is reported. The return is
  // silent, too, because the service never counted as offline.
  lose();
  phone.type = 'wifi';
  vi.advanceTimersByTime(1000);
  regain();
  expect(told).toEqual([]);

  phone.type = 'none';
  // Two losses start two timers. Both fire after 999 + 1 ms, but the second finds the state
  // already changed.
  lose();
  lose();
  vi.advanceTimersByTime(999);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(1);
  regain();
  regain();
  expect(told).toEqual(['network:offline', 'network:online']);
  vi.useRealTimers();
});
