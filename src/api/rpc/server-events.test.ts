/*
 * Checks that one server event reaches several pages through `ServerEvents`, where each page is an
 * injector whose destruction ends its listener, and events are emitted directly on the client's
 * `listener`.
 */
import { DestroyRef, EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { topic } from '@shared/event-bus';
import { type APIClient } from './api-client';
import { API } from './client';
import { ServerEvents } from './server-events';

it('passes an event to all present listeners, also after the first one has ended', () => {
  const changed = topic<string>('orderChanged:1');
  const heard: string[] = [];
  const open = (name: string) => {
    const page = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
    TestBed.inject(ServerEvents).listen(changed, (state) => heard.push(`${name} ${state}`), page.get(DestroyRef));
    return page;
  };
  const announce = (state: string) => (API as APIClient)['I'].listener.emit(changed.name, state);

  const list = open('list');
  const detail = open('detail');
  announce('paid');
  list.destroy();
  detail.destroy();
  // Both owners are destroyed by now, so `issued` must be missing from `heard`. A later `listen`
  // for the same event name must still receive events.
  announce('issued');
  open('again');
  announce('refunded');
  expect(heard).toEqual(['list paid', 'detail paid', 'again refunded']);
});
