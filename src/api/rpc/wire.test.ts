/*
 * Sends values through `encode` and `decode` and compares what comes out with what went in.
 * `travel` makes the full trip through JSON text, while other cases pass handmade messages to
 * `decode`, for pending promises and wrong paths. Registrations outlive a single test, and a
 * repeated name would replace the earlier one with a warning.
 */
import { LoginRequest } from './message-types';
import { type Callback, decode, encode, registerClass, type WireMessage } from './wire';

class Plan {
  constructor(readonly target: object) {}
}
/**
 * Not registered itself: `plainForm` climbs the prototype chain to `Plan`, so a `HotelPlan`
 * arrives as a `Plan`.
 */
class HotelPlan extends Plan {}
class Page extends Array<unknown> {
  $waitresolved?: Promise<unknown>;
}

describe('the format of arguments', () => {
  registerClass(
    Plan,
    'API.TestPlan',
    ({ target }) => ({ ...target, __class: 'API.TestPlan' }),
    ({ __class, ...target }) => new Plan(target),
  );
  // A JSON list would lose `__class`, so a record with `ids` stands for the page. `decode` looks
  // for a promise in `$waitresolved`.
  registerClass(
    Page,
    'TestPage',
    (page) => ({ __class: 'TestPage', ids: [...page] }),
    ({ ids, wait }) => Object.assign(Page.from(ids as unknown[]) as Page, { $waitresolved: wait }),
  );

  const travel = (...args: unknown[]) => {
    const callbacks: Callback[] = [];
    const message = encode(args, (callback) => callbacks.push(callback) - 1);
    return decode(JSON.parse(JSON.stringify(message)), (id) => callbacks[id]);
  };

  it('keeps dates, objects of registered classes and subclasses, functions, and plain records', () => {
    const reply = () => {};
    const args = [
      { from: new Date(0), days: [1, null, 'x'], plan: new Plan({ at: new Date(5) }) },
      Page.of('a', 'b'),
      { __class: 'API.Nobody', id: 1 },
      { nested: [reply] },
    ];
    expect(travel(...args)).toEqual(args);
    expect(travel(new HotelPlan({ id: 'h' }))).toEqual([new Plan({ id: 'h' })]);
    expect(encode([new Date(7)], () => 0).arguments).toEqual([{ __class: 'Date', value: 7 }]);
  });

  it('keeps circular references', () => {
    const trip: Record<string, unknown> = { name: 'Beijing' };
    trip['stops'] = [{ trip }];
    const [copy] = travel(trip) as (typeof trip)[];
    expect(copy).not.toBe(trip);
    expect((copy['stops'] as (typeof trip)[])[0]['trip']).toBe(copy);
    // `trip` is argument 0 and turns up again inside itself, so `from` is the current path cut to
    // its depth, 1.
    expect(encode([trip], () => 0).links).toEqual([{ from: ['0'], to: ['0', 'stops', '0', 'trip'] }]);
  });

  it('sends messages without the members whose names begin with $', () => {
    const request = Object.assign(new LoginRequest(), { account: 'li', $secret: 1 });
    expect(encode([request], () => 0).arguments).toEqual([{ __class: 'API.LoginRequest', account: 'li' }]);
    expect(request).not.toHaveProperty('$secret');
    const [received] = decode({ arguments: [{ __class: 'API.LoginRequest', account: 'li' }] }, () => () => {});
    expect(received).toBeInstanceOf(LoginRequest);
    expect(received).toEqual({ account: 'li' });
  });

  it('adds a promise for objects that are still loading', async () => {
    const page = (wait: Promise<unknown>) => ({ __class: 'TestPage', ids: [], wait });
    // Skips the JSON step, which would turn a promise into `{}`. The arguments are an error and a
    // result, so the added promise comes third.
    const receive = (...args: unknown[]) => decode({ arguments: args }, () => () => {});
    const [, , ready] = receive(null, { pages: [page(Promise.resolve()), page(Promise.resolve())] });
    await expect(ready).resolves.toBeDefined();
    const [, , failed] = receive(null, [page(Promise.resolve()), page(Promise.reject(new Error('gone')))]);
    await expect(failed).rejects.toThrow('gone');
    expect(receive(null, page(undefined as never))).toHaveLength(2);
  });

  it('ignores paths that lead outside of the arguments', () => {
    // `find` follows only own keys, so both callbacks and the link's `to` have no place and are
    // skipped. Otherwise, the link would write to `Object.prototype`, and new objects would
    // inherit `polluted`.
    const message: WireMessage = {
      arguments: [{}],
      callbacks: { 0: ['0', '__proto__', 'polluted'], 1: ['5'] },
      links: [{ from: ['0'], to: ['0', 'constructor', 'prototype', 'polluted'] }],
    };
    expect(decode(message, () => () => {})).toEqual([{}]);
    expect({}).not.toHaveProperty('polluted');
  });
});
