import { type DestroyRef, Injectable } from '@angular/core';

// Handlers take whatever the publisher of their topic hands over.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Handler = (...args: any[]) => void;

/** Lets pages and services talk by topic, such as "login:failed", without knowing each other. */
@Injectable({ providedIn: 'root' })
export class EventBus {
  private readonly handlers = new Map<string, Handler[]>();

  /** Calls every handler of the topic before it returns. A handler that throws does not stop the others. */
  publish(topic: string, ...args: unknown[]): void {
    for (const handler of [...(this.handlers.get(topic) ?? [])]) {
      try {
        handler(...args);
      } catch (error) {
        queueMicrotask(() => {
          throw error;
        });
      }
    }
  }

  /** Subscribes until the returned function is called or the owner is destroyed. */
  subscribe(topic: string, handler: Handler, owner?: DestroyRef): () => void {
    this.handlers.set(topic, [...(this.handlers.get(topic) ?? []), handler]);
    const stop = () => this.unsubscribe(topic, handler);
    owner?.onDestroy(stop);
    return stop;
  }

  /** Removes one handler, or all handlers of the topic when none is named. */
  unsubscribe(topic: string, handler?: Handler): void {
    const rest = handler ? (this.handlers.get(topic) ?? []).filter((each) => each !== handler) : [];
    if (rest.length) this.handlers.set(topic, rest);
    else this.handlers.delete(topic);
  }
}
