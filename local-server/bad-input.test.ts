/*
 * Sends malformed, oversized or disallowed input over plain HTTP, WebSocket and TCP connections,
 * and checks that the server refuses it and keeps running. All tests share one server and one
 * signed-in bystander. After each test the bystander makes an ordinary call, so a crash or a
 * blocked server shows up in the test that caused it. The requests are built by hand because a
 * normal client wouldn't send such headers, frames or unfinished bodies.
 */
import { once } from 'node:events';
import { request, type OutgoingHttpHeaders } from 'node:http';
import { connect } from 'node:net';
import { networkInterfaces } from 'node:os';
import { type Duplex } from 'node:stream';
import { startServer, type LocalServer } from './server';
import { TestApp } from './testing/test-app';

let server: LocalServer;
/** Another user's app, which must keep working in each test. */
let bystander: TestApp;

beforeAll(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  server = await startServer();
  bystander = await TestApp.connect(server, '13800000002');
});
afterEach(async () => expect(await bystander.call('staff.getStaffs', {})).toHaveProperty('ids'));
afterAll(async () => {
  bystander.close();
  await server.close();
});

/**
 * `agent: false` gives each request its own connection. The caller still has to end the request or
 * write its body.
 */
const open = (method: string, path: string, headers: OutgoingHttpHeaders = {}) =>
  request(server.url + path, { method, headers, agent: false });

async function statusOf(method: string, path: string, headers?: OutgoingHttpHeaders): Promise<number> {
  const [response] = await once(open(method, path, headers).end(), 'response');
  // `resume` discards the body, so the response can finish, and returns the response itself.
  return response.resume().statusCode;
}

/** Resolves when the server has closed the connection. */
async function sendFrame(payload: unknown): Promise<void> {
  const headers = {
    Connection: 'Upgrade',
    Upgrade: 'websocket',
    'Sec-WebSocket-Version': 13,
    'Sec-WebSocket-Key': Buffer.alloc(16).toString('base64'),
  };
  // The `upgrade` event passes the response, the socket and the first bytes; the socket is the
  // second of them.
  const socket: Duplex = (await once(open('GET', 'API/0/0/websocket', headers).end(), 'upgrade'))[1];
  const text = Buffer.from(JSON.stringify(payload));
  // A WebSocket text frame with an eight-byte length. A mask of zeros leaves the text unchanged.
  const head = Buffer.from([0x81, 0xff, ...Array(12).fill(0)]);
  // The header has 2 bytes, then 8 for the length and 4 for the mask. The length fills bytes 2 to
  // 9, so a 32-bit number goes into the lower half at 6: a text of 300 bytes gives 00 00 01 2c
  // there.
  head.writeUInt32BE(text.length, 6);
  // The server may cut the connection during the write; without a listener, that `error` event
  // would be thrown.
  socket.on('error', () => {}).write(Buffer.concat([head, text]));
  // If the server keeps the connection open, this never resolves and the test fails by its
  // timeout.
  await new Promise<void>((ended) => {
    // The server either sends a SockJS close frame ("c[…") or closes the connection without one.
    socket.on('data', (bytes: Buffer) => bytes.includes('c[') && ended()).on('close', ended);
  });
  socket.destroy();
}

/**
 * Each message is one line of JSON, so the line break at the end completes it.
 */
const line = (message: object) => `${JSON.stringify({ method: 'require', ...message })}\n`;

// The number 1e9 would stretch the argument list to a billion entries if it were used as its
// length or as an index. The endless line has three million characters and no line break, so it
// never becomes a complete message.
it.each([
  ['an object instead of text', [{ toString: 1 }]],
  ['more texts after an invalid one', ['no JSON\n', 'more']],
  ["arguments that aren't a list", [line({ arguments: 'abc' })]],
  ['a link to the length of the arguments', [line({ arguments: [1e9], links: [{ from: [0], to: ['length'] }] })]],
  ['a callback far behind the arguments', [line({ arguments: [], callbacks: { 0: [1e9] } })]],
  ['an endless line', ['x'.repeat(3_000_000)]],
])('a frame with %s closes only its own connection', (_, payload) => sendFrame(payload));

it('a subscription without a listener closes only its own connection', async () => {
  const app = await TestApp.connect(server, '13800000003');
  // The cast gets a number past the type check, in the place where a function belongs.
  app.root.addEventListener({ event: 'any', listener: 5 as never });
  await app.closed();
});

it("a search pattern with many wildcards doesn't block the server", async () => {
  // The pattern asks for at least 18 characters and a final `!`. A matcher that tries each way to
  // share the text among the 19 `%` would take extremely long to find that an id doesn't match.
  const where = { id: { $like: `${'%_'.repeat(18)}%!` } };
  expect(await bystander.call('staff.getStaffs', { where })).toEqual({ ids: [], count: 0 });
});

it('a request for an unknown protocol is refused', async () => {
  expect(await statusOf('GET', 'API/info', { Connection: 'Upgrade', Upgrade: 'h2c' })).toBe(400);
  // The same path works without the upgrade, so the refusal above is due to the protocol.
  expect(await statusOf('GET', 'API/info')).toBe(200);
});

it('a body that is too large is refused before it is complete', async () => {
  // `end` is never called, so the answer has to come while the body is still open. The listener
  // absorbs the error if the server closes the connection during the write.
  const sending = open('POST', 'upload/ajax-upload-file', { Connection: 'keep-alive' }).on('error', () => {});
  sending.write(Buffer.alloc(12 * 1024 * 1024));
  const [response] = await once(sending, 'response');
  expect(response.statusCode).toBe(413);
  sending.destroy();
});

it("pages of other sites and other machines behind a proxy can't use the controls", async () => {
  const calls = (headers: OutgoingHttpHeaders) => statusOf('GET', '_control/calls', headers);
  expect(await statusOf('POST', '_control/reset', { Origin: 'https://other.example' })).toBe(403);
  expect(await calls({ Host: `other.example:${server.port}` })).toBe(403);
  expect(await calls({ Origin: `http://localhost:${server.port}` })).toBe(200);
  // One outside address in the forwarded list is enough for a refusal, even if the list starts
  // with a local one.
  expect(await calls({ 'X-Forwarded-For': '127.0.0.1, 192.168.1.5' })).toBe(403);
  expect(await calls({ 'X-Forwarded-For': '::1' })).toBe(200);
});

it('only this machine can reach the server, unless `host` is set', async () => {
  const outer = Object.values(networkInterfaces())
    .flat()
    .find((each) => each?.family === 'IPv4' && !each.internal);
  const reaches = async ({ port }: LocalServer) => {
    const socket = connect(port, outer?.address ?? '127.0.0.2');
    // A refused connection rejects `once`, and `allSettled` turns that into an outcome instead of
    // a failed test.
    const [outcome] = await Promise.allSettled([once(socket, 'connect')]);
    socket.destroy();
    return outcome.status === 'fulfilled';
  };
  const shared = await startServer({ host: '0.0.0.0' });
  expect([await reaches(server), await reaches(shared)]).toEqual([false, true]);
  await shared.close();
});
