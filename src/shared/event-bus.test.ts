import { EventBus, topic } from './event-bus';

const saved = topic<string>('trip:saved');
const once = topic('once');

describe('EventBus', () => {
  it('calls handlers in order, at once, until they or their topic are unsubscribed', () => {
    const bus = new EventBus();
    const seen: string[] = [];
    const owned: (() => void)[] = [];
    bus.subscribe(saved, (id) => seen.push(`a${id}`));
    const stop = bus.subscribe(saved, (id) => seen.push(`b${id}`));
    bus.subscribe(saved, (id) => seen.push(`c${id}`), {
      onDestroy: (callback: () => void) => (owned.push(callback), () => {}),
      destroyed: false,
    });

    bus.publish(saved, '1');
    expect(seen).toEqual(['a1', 'b1', 'c1']);

    stop();
    owned.forEach((callback) => callback());
    bus.publish(saved, '2');
    expect(seen.slice(3)).toEqual(['a2']);

    bus.unsubscribe(saved);
    bus.publish(saved, '3');
    expect(seen).toHaveLength(4);
  });

  it('lets a handler unsubscribe itself while the topic is being published', () => {
    const bus = new EventBus();
    const seen: string[] = [];
    const stop: () => void = bus.subscribe(once, () => (seen.push('first'), stop()));
    bus.subscribe(once, () => seen.push('second'));
    bus.publish(once);
    bus.publish(once);
    expect(seen).toEqual(['first', 'second', 'second']);
  });
});
