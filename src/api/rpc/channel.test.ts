import dnode from 'dnode';
import { createServer, type Server } from 'node:http';
import { type AddressInfo } from 'node:net';
import sockjs, { type Connection } from 'sockjs';
import { APIClient, type ServerRoot } from './client';

type Reply = (error: unknown, result?: unknown) => void;

/** The client over a real socket, with a server that is built from somebody else's implementation of the protocol. */
describe('the channel to a server of the published protocol', () => {
  let http: Server;
  let client: APIClient;
  let connections: Connection[];
  let listeners: ((...args: unknown[]) => void)[];

  const modules = {
    echo: {
      give: (value: unknown, reply: Reply) => reply(null, value),
      describe: (value: unknown, reply: Reply) => reply(null, JSON.stringify(value)),
      refuse: (reply: Reply) => reply({ code: -150, msg: '参数不正确' }),
    },
  };
  const signedRoot = {
    authenticated: { staffId: 's1' },
    require: (name: 'echo', reply: Reply) => reply(modules[name] ? null : { code: 404, msg: '没有' }, modules[name]),
    addEventListener: ({ listener }: { listener: () => void }) => listeners.push(listener),
  };
  const root = {
    authenticate: ({ sign }: { sign: string }, reply: Reply) =>
      reply(null, sign === 'good' ? signedRoot : { ...signedRoot, authenticated: false }),
  };

  beforeEach(async () => {
    connections = [];
    listeners = [];
    const socket = sockjs.createServer({ prefix: '/API', log: () => {} });
    socket.on('connection', (connection: Connection) => {
      connections.push(connection);
      connection.pipe(dnode(root, { weak: false })).pipe(connection);
    });
    http = createServer();
    socket.installHandlers(http);
    await new Promise<void>((listening) => http.listen(0, '127.0.0.1', listening));

    client = new APIClient();
    client.setpath(`http://127.0.0.1:${(http.address() as AddressInfo).port}/API`);
    client.authenticate = ({ authenticate }, done) =>
      authenticate({ tokenId: 't1', timestamp: new Date(0), sign: 'good', staffId: null }, done);
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(console, 'log').mockReturnValue();
  });
  afterEach(() => {
    client.I.isShowNetError = false;
    client.I.protocol?.end();
    http.close();
    vi.restoreAllMocks();
  });

  it('signs, loads modules and calls them', async () => {
    const trip: Record<string, unknown> = { at: new Date(5), people: ['李雷', null] };
    trip['self'] = trip;
    const echo = client.module('echo');
    const copy = (await echo['give'](trip)) as typeof trip;
    expect(copy).toMatchObject({ at: new Date(5), people: ['李雷', null] });
    expect(copy['self']).toBe(copy);
    await expect(echo['describe'](new Date(5))).resolves.toBe('{"__class":"Date","value":5}');
    await expect(echo['refuse']()).rejects.toMatchObject({ code: -150, msg: '参数不正确' });
    expect(client.I.remote?.authenticated).toEqual({ staffId: 's1' });
  });

  it('hears events again after a drop', async () => {
    const heard = new Promise((hear) => client.addEventListener('changed', (...args) => hear(args)));
    await client.connect();
    await vi.waitFor(() => expect(listeners).toHaveLength(1));
    connections[0].close();
    await vi.waitFor(() => expect(listeners).toHaveLength(2), 5000);
    listeners[1]('a', { __class: 'Date', value: 1 });
    await expect(heard).resolves.toEqual(['a', new Date(1)]);
  });

  it('goes on without the login that the server refused', async () => {
    let signed: ServerRoot | undefined;
    client.authenticate = ({ authenticate }, done) =>
      authenticate({ tokenId: 't1', timestamp: new Date(), sign: 'bad', staffId: null }, (error, answer) => {
        signed = answer;
        done(error, answer);
      });
    await client.connect();
    expect(signed?.authenticated).toBe(false);
    await expect(client.module('echo')['give'](1)).resolves.toBe(1);
  });
});
