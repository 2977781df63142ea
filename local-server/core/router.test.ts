/*
 * Sends real HTTP requests to a `Router` and compares the status and JSON of each answer. The
 * server is started once for all cases, with an empty database and a `Control` without rules. Each
 * request goes through the router to `answer`, which gets a new `Context` for every call. Expected
 * answers under `/api/v1` wrap the data in `code`, `msg` and `data`, while those under
 * `/chengfan-tmc` are bare.
 */
import { createServer, type Server } from 'node:http';
import { type AddressInfo } from 'node:net';
import { ERR } from '@api/errors';
import { Context } from '../access/context';
import { answer } from '../access/gate';
import { open, type Routes } from '../access/operations';
import { Control } from './control';
import { Database } from './database';
import { Router, type HttpRequest } from './router';

let http: Server;

beforeAll(async () => {
  const db = new Database([], [], () => {});
  // `GET /api/v1/mine` is the only route not wrapped in `open`, so it stands for calls that need a
  // login.
  const router = new Router(
    {
      'GET /api/v1/trips/latest': open(() => ({ tripId: 'newest' })),
      'GET /api/v1/trips/:tripId': open((_, { params, query }) => ({ ...params, page: query.get('page') })),
      'GET /api/v1/refused': open(() => {
        throw ERR.TRIP_PLAN_NOT_EXIST();
      }),
      'GET /api/v1/mine': () => 'secret',
      'POST /chengfan-tmc/orders': open((_, { body }: HttpRequest<{ orderNo: string }>) => {
        // The handler reads `orderNo` although the request sends `order_no`, so the case with "A1"
        // fails unless keys are converted on the way in.
        if (!body.orderNo) throw ERR.BAD_REQUEST();
        return { orderNo: body.orderNo, refundAt: null };
      }),
    } satisfies Routes as Routes,
    new Control(),
    (handler, request) => answer(new Context(db, () => {}), handler, request),
  );
  http = createServer((request, response) => {
    void router.answer(request, response, new URL(request.url ?? '', 'http://localhost')).then((done) => {
      // A falsy result means that no route took the request, so the server must answer it here.
      // The text `null` keeps the body valid JSON for the test.
      if (!done) response.writeHead(404).end('null');
    });
  });
  // Port 0 lets the system choose a free port, which the test reads from `http.address()`.
  await new Promise<void>((listening) => http.listen(0, listening));
});
afterAll(() => http.close());

// Each row has a title, the request, the status and the parsed body. "latest" would also fit
// `:tripId`, so the first row shows which route wins.
it.each([
  [
    'with a fixed path rather than one with a parameter',
    'GET /api/v1/trips/latest',
    200,
    { code: 0, msg: '', data: { tripId: 'newest' } },
  ],
  [
    'with path parameters and a query',
    'GET /api/v1/trips/%E6%9D%AD?page=2',
    200,
    { code: 0, msg: '', data: { tripId: '杭', page: '2' } },
  ],
  [
    "with the main server's form of an error",
    'GET /api/v1/refused',
    200,
    { code: -138, msg: '出差计划不存在', data: null },
  ],
  ['a caller without a login with an error', 'GET /api/v1/mine', 200, { code: -24, msg: '登录已失效', data: null }],
  [
    'for a service, with keys in snake_case',
    'POST /chengfan-tmc/orders {"order_no":"A1"}',
    200,
    { order_no: 'A1', refund_at: null },
  ],
  ["with a service's form of an error", 'POST /chengfan-tmc/orders {}', 400, { code: 400, message: '请求不正确' }],
  ['an invalid body with an error', 'POST /chengfan-tmc/orders {"order', 400, { code: 400, message: '请求不正确' }],
  ['an unknown address with 404', 'GET /api/v1/other', 404, null],
])('answers %s', async (_, call, status, answer) => {
  // Splits at every space, so a body in the table must not contain one. Without a body, `body` is
  // undefined, as `fetch` requires for GET.
  const [method, path, body] = call.split(' ');
  const { port } = http.address() as AddressInfo;
  const headers = { 'content-type': 'application/json' };
  const response = await fetch(`http://localhost:${port}${path}`, { method, body, headers });
  expect([response.status, await response.json()]).toEqual([status, answer]);
});
