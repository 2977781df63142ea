import { type DestroyRef, Injectable } from '@angular/core';
import { EventBus, type Topic, topic } from '@shared/event-bus';
import { API } from './client';

/**
 * Events that the server sends. Declare an event like a topic, with its name on the server:
 *
 *     const approvalChanged = (id: string) => topic<Approval>(`approvalChanged:${id}`);
 *     inject(ServerEvents).listen(approvalChanged(id), () => this.approval.reload(), inject(DestroyRef));
 */
@Injectable({ providedIn: 'root' })
export class ServerEvents {
  /** A separate bus, so that the server can't publish topics of the app. */
  private readonly listeners = new EventBus();

  /** Also works after a reconnect. Ends when `owner` is destroyed, or when the returned function is called. */
  listen<T>(event: Topic<T>, handler: (data: T) => unknown, owner: DestroyRef): () => void {
    return this.listenToValues(topic<[T]>(event.name), ([data]) => handler(data), owner);
  }

  /** Like `listen`, for an event with several values. */
  listenToValues<T extends unknown[]>(event: Topic<T>, handler: (values: T) => unknown, owner: DestroyRef): () => void {
    // The client takes only one listener for each event, so this listener passes the event on to all handlers.
    API.addEventListener(
      event.name,
      (...values: unknown[]) => this.listeners.publish(event, values as T),
      () => this.listeners.isHeard(event),
    );
    return this.listeners.subscribe(event, handler, owner);
  }
}
