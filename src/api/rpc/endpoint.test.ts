import { awaitsReply, Endpoint } from './endpoint';

describe('Endpoint', () => {
  const sent: { method: unknown; callbacks: object }[] = [];
  const onEnd = vi.fn();
  const onFault = vi.fn();
  let endpoint: Endpoint;
  let root: Record<string, (...args: unknown[]) => void>;
  const receive = (message: object) => endpoint.receive(JSON.stringify(message) + '\n');

  beforeEach(() => {
    sent.length = 0;
    vi.clearAllMocks();
    endpoint = new Endpoint({
      send: (text) => sent.push(JSON.parse(text)),
      onRemote: (remote) => (root = remote as typeof root),
      onEnd,
      onFault,
    });
    receive({ method: 'methods', arguments: [{ call: '[Function]' }], callbacks: { 0: ['0', 'call'] }, links: [] });
  });

  it('keeps the id of a callback while the other side may call it', () => {
    const callback = vi.fn();
    const reply = awaitsReply(vi.fn());
    root['call'](callback, callback, reply);
    root['call'](callback);
    expect(sent.map(({ callbacks }) => callbacks)).toEqual([{ 0: ['0'], 1: ['1'], 2: ['2'] }, { 0: ['0'] }]);

    for (const method of [0, 0, 2, 2]) receive({ method, arguments: ['x'] });
    expect(callback).toHaveBeenCalledTimes(2);
    expect(reply).toHaveBeenCalledExactlyOnceWith('x');
    receive({ method: 'cull', arguments: [0] });
    receive({ method: 0, arguments: [] });
    expect(callback).toHaveBeenCalledTimes(2);
    expect(onFault).toHaveBeenCalledTimes(2);
    expect(onEnd).not.toHaveBeenCalled();
  });

  it('reads messages from text in any pieces, and ends at invalid JSON', () => {
    const callback = vi.fn();
    root['call'](callback);
    const line = JSON.stringify({ method: 0, arguments: ['你好'] });
    for (const piece of [line.slice(0, 20), line.slice(20), `\n${line}\n{nonsense\n${line}\n`]) endpoint.receive(piece);
    expect(callback.mock.calls).toEqual([['你好'], ['你好']]);
    expect(onEnd).toHaveBeenCalledOnce();
    expect(() => root['call']()).toThrow();
  });
});
