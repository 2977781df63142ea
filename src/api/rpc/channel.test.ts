import dnode from 'dnode';
import { createServer, type Server } from 'node:http';
import { type AddressInfo } from 'node:net';
import sockjs, { type Connection } from 'sockjs';
import { APIClient } from './api-client';
import { type RemoteModule } from './remote-call';

type Reply = (error: unknown, result?: unknown) => void;

describe('a connection to a server with another implementation of the protocol', () => {
  let http: Server;
  let client: APIClient;

  const echo = {
    give: (value: unknown, reply: Reply) => reply(null, value),
    describe: (value: unknown, reply: Reply) => reply(null, JSON.stringify(value)),
    refuse: (reply: Reply) => reply({ code: -150, msg: '参数不正确' }),
  };
  const signedRoot = {
    authenticated: { staffId: 's1' },
    require: (_name: string, reply: Reply) => reply(null, echo),
    addEventListener: ({ event, listener }: { event: string; listener: (...args: unknown[]) => void }) => {
      listener(event, { __class: 'Date', value: 1 });
      listener('again');
    },
  };
  const root = { authenticate: (_request: object, reply: Reply) => reply(null, signedRoot) };

  beforeAll(async () => {
    const socket = sockjs.createServer({ prefix: '/API', log: () => {} });
    socket.on('connection', (connection: Connection) => {
      connection.pipe(dnode(root, { weak: false })).pipe(connection);
    });
    http = createServer();
    socket.installHandlers(http);
    await new Promise<void>((listening) => http.listen(0, '127.0.0.1', listening));

    client = new APIClient();
    client.setpath(`http://127.0.0.1:${(http.address() as AddressInfo).port}/API`);
    client.authenticate = ({ authenticate }, done) =>
      authenticate({ tokenId: 't1', timestamp: new Date(0), sign: 'good', staffId: null }, done);
  });
  afterAll(() => {
    vi.spyOn(console, 'error').mockReturnValue();
    client.end();
    http.close();
    vi.restoreAllMocks();
  });

  it('transmits calls, their results and their errors', async () => {
    const trip: Record<string, unknown> = { at: new Date(5), people: ['李雷', null] };
    trip['self'] = trip;
    const echo: RemoteModule = client.module('echo' as never);
    const copy = (await echo['give'](trip)) as typeof trip;
    expect(copy).toMatchObject({ at: new Date(5), people: ['李雷', null] });
    expect(copy['self']).toBe(copy);
    await expect(echo['describe'](new Date(5))).resolves.toBe('{"__class":"Date","value":5}');
    await expect(echo['refuse']()).rejects.toMatchObject({ code: -150, msg: '参数不正确' });
    expect(client.isLoginAccepted).toBe(true);
  });

  it('transmits events, any number of times', async () => {
    const heard = vi.fn();
    await client.connect();
    client.addEventListener('changed', heard);
    await vi.waitFor(() => expect(heard.mock.calls).toEqual([['changed', new Date(1)], ['again']]));
  });
});
