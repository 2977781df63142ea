import { type DestroyRef, Injectable } from '@angular/core';
import { EventBus, type Topic, topic } from '@shared/event-bus';
import { API } from './client';

/**
 * What the servers announce by themselves. An event is declared as a topic is, under the server's name for it:
 *
 *     const approvalChanged = (id: string) => topic<Approval>(`approvalChanged:${id}`);
 *     inject(ServerEvents).listen(approvalChanged(id), () => this.approval.reload(), inject(DestroyRef));
 */
@Injectable({ providedIn: 'root' })
export class ServerEvents {
  /** A bus of its own, so that no server can publish a topic of the app. */
  private readonly listeners = new EventBus();

  /** Hears the event, also after a reconnect, until the owner ends or the returned function is called. */
  listen<T>(event: Topic<T>, handler: (data: T) => unknown, owner: DestroyRef): () => void {
    return this.listenToValues(topic<[T]>(event.name), ([data]) => handler(data), owner);
  }

  /** `listen` for an event that carries several values. */
  listenToValues<T extends unknown[]>(event: Topic<T>, handler: (values: T) => unknown, owner: DestroyRef): () => void {
    // The client knows one listener for each event, and the servers know no way to unsubscribe.
    API.addEventListener(
      event.name,
      (...values: unknown[]) => this.listeners.publish(event, values as T),
      () => this.listeners.isHeard(event),
    );
    return this.listeners.subscribe(event, handler, owner);
  }
}
