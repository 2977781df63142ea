/*
 * Publishes topics on a new `EventBus` in each test and records the calls in `seen`, whose order
 * shows which handlers ran and when.
 */
import { EventBus, topic } from './event-bus';

const saved = topic<string>('trip:saved');
const once = topic('once');
/** An owner that is never destroyed. */
const app = { onDestroy: () => () => {}, destroyed: false };

describe('EventBus', () => {
  it('calls handlers in order, and at once, until they unsubscribe or their owner is destroyed', () => {
    const bus = new EventBus();
    const seen: string[] = [];
    const owned: (() => void)[] = [];
    // Collects the callbacks that a real owner would run when it is destroyed, so the test can run
    // them itself.
    const page = { onDestroy: (callback: () => void) => (owned.push(callback), () => {}), destroyed: false };
    bus.subscribe(saved, (id) => seen.push(`a${id}`), app);
    const stop = bus.subscribe(saved, (id) => seen.push(`b${id}`), app);
    bus.subscribe(saved, (id) => seen.push(`c${id}`), page);

    bus.publish(saved, '1');
    expect(seen).toEqual(['a1', 'b1', 'c1']);

    stop();
    owned.forEach((callback) => callback());
    bus.publish(saved, '2');
    // Skips the three entries of the first publication.
    expect(seen.slice(3)).toEqual(['a2']);
  });

  it('lets a handler unsubscribe itself while the topic is being published', () => {
    const bus = new EventBus();
    const seen: string[] = [];
    // `stop` stores a new list of handlers, and the running loop keeps the old one, so `second`
    // isn't skipped.
    const stop: () => void = bus.subscribe(once, () => (seen.push('first'), stop()), app);
    bus.subscribe(once, () => seen.push('second'), app);
    bus.publish(once);
    bus.publish(once);
    expect(seen).toEqual(['first', 'second', 'second']);
  });
});
