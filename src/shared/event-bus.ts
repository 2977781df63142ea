import { type DestroyRef, Injectable } from '@angular/core';
import { Work, runDetached } from './work';

/** An event that pages and services send each other. `T` is the type of its data. */
export interface Topic<T = void> {
  readonly name: string;
  /** Always undefined. It only makes TypeScript check the type of the data. */
  readonly types?: (data: T) => T;
}

/**
 * Declare each topic once, in the feature to which it belongs:
 *
 *     const tripChosen = topic<AnyTripDetail>('current-trip');
 */
export function topic<T = void>(name: string): Topic<T> {
  return { name };
}

type Handler<T> = (data: T) => unknown;

/** Lets pages and services exchange events without importing each other. */
@Injectable({ providedIn: 'root' })
export class EventBus {
  private readonly handlers = new Map<string, Handler<never>[]>();

  /**
   * Calls all handlers before it returns. An error in one handler doesn't stop the others. A handler continues even if
   * the page that called `publish` is closed.
   */
  publish(topic: Topic): void;
  publish<T>(topic: Topic<T>, data: NoInfer<T>): void;
  publish<T>(topic: Topic<T>, data?: T): void {
    for (const handler of this.handlers.get(topic.name) ?? []) {
      try {
        runDetached(() => new Work(undefined).run(() => handler(data as never)));
      } catch (error) {
        queueMicrotask(() => {
          throw error;
        });
      }
    }
  }

  isHeard<T>({ name }: Topic<T>): boolean {
    return this.handlers.has(name);
  }

  /** Subscribes a handler until `owner` is destroyed or the returned function is called. */
  subscribe<T>({ name }: Topic<T>, handler: Handler<T>, owner: DestroyRef): () => void {
    this.handlers.set(name, [...(this.handlers.get(name) ?? []), handler]);
    const stop = () => {
      const rest = (this.handlers.get(name) ?? []).filter((each) => each !== handler);
      if (rest.length) this.handlers.set(name, rest);
      else this.handlers.delete(name);
    };
    owner.onDestroy(stop);
    return stop;
  }
}
