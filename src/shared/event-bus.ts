import { type DestroyRef, Injectable } from '@angular/core';
import { Work, apart } from './work';

/** Something that pages and services tell each other, with the type of the data that goes with it. */
export interface Topic<T = void> {
  readonly name: string;
  /** Never present; keeps the type of the data with the topic. */
  readonly types?: (data: T) => T;
}

/** Declares a topic, once, beside the feature that it belongs to: `const tripChosen = topic<Trip>('current-trip')`. */
export function topic<T = void>(name: string): Topic<T> {
  return { name };
}

type Handler<T> = (data: T) => unknown;

/** Lets pages and services talk by topic without knowing each other. */
@Injectable({ providedIn: 'root' })
export class EventBus {
  private readonly handlers = new Map<string, Handler<never>[]>();

  /**
   * Calls every handler of the topic before it returns. A handler that throws does not stop the others, and what it
   * does is no part of the publisher's work, but a new one of whoever uses the app now.
   */
  publish(topic: Topic): void;
  publish<T>(topic: Topic<T>, data: NoInfer<T>): void;
  publish<T>(topic: Topic<T>, data?: T): void {
    for (const handler of this.handlers.get(topic.name) ?? []) {
      try {
        apart(() => new Work(undefined).run(() => handler(data as never)));
      } catch (error) {
        queueMicrotask(() => {
          throw error;
        });
      }
    }
  }

  /** Whether anybody is subscribed. */
  isHeard<T>({ name }: Topic<T>): boolean {
    return this.handlers.has(name);
  }

  /** Subscribes until the owner is destroyed or calls the returned function. Nobody else can end it. */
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
