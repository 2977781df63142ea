import { EventBus } from './event-bus';

describe('EventBus', () => {
  it('calls handlers in order, at once, until they or their topic are unsubscribed', () => {
    const bus = new EventBus();
    const seen: string[] = [];
    const owned: (() => void)[] = [];
    bus.subscribe('trip:saved', (id: string) => seen.push(`a${id}`));
    const stop = bus.subscribe('trip:saved', (id: string) => seen.push(`b${id}`));
    bus.subscribe('trip:saved', (id: string) => seen.push(`c${id}`), {
      onDestroy: (callback: () => void) => (owned.push(callback), () => {}),
      destroyed: false,
    });

    bus.publish('trip:saved', '1');
    expect(seen).toEqual(['a1', 'b1', 'c1']);

    stop();
    owned.forEach((callback) => callback());
    bus.publish('trip:saved', '2');
    expect(seen.slice(3)).toEqual(['a2']);

    bus.unsubscribe('trip:saved');
    bus.publish('trip:saved', '3');
    expect(seen).toHaveLength(4);
  });

  it('lets a handler unsubscribe itself while the topic is being published', () => {
    const bus = new EventBus();
    const seen: string[] = [];
    const stop: () => void = bus.subscribe('once', () => (seen.push('first'), stop()));
    bus.subscribe('once', () => seen.push('second'));
    bus.publish('once');
    bus.publish('once');
    expect(seen).toEqual(['first', 'second', 'second']);
  });
});
