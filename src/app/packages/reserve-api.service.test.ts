/*
 * Checks what `reserveSend` hands to `fetch`, and when it calls the callback. The replaced `fetch`
 * records the last request in `sent` and replies with the current `status`; one test covers a GET
 * without a supplier, the other a failing POST with the default one.
 */
import { TestBed } from '@angular/core/testing';
import { Staff } from '@models/staff/staff';
import { storedLogin } from '@shared/login-keys';
import { urlPath } from '@shared/url-path';
import { ReserveApiService } from './reserve-api.service';

/**
 * The slash in the id must arrive as `%2F`, or the id would become two parts of the path.
 */
const url = urlPath`/order/getOrderInfo/${'a/b'}`;
const data = { tripDetailId: 'd1' };
let status: number;
let sent: { address: URL; method?: string; headers: Record<string, string>; body?: string };

beforeEach(() => {
  status = 200;
  storedLogin.set({ accountId: 'a1', tokenId: '0a1b', token: 'secret' });
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(new Staff({ id: 's1' }));
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, options) => {
    // The base address only serves to parse a relative address; `URL` ignores it for a complete
    // one.
    sent = { address: new URL(`${address}`, 'http://app.test'), ...options } as typeof sent;
    return new Response('{"code":0}', { status });
  });
});
afterEach(() => {
  storedLogin.remove();
  vi.restoreAllMocks();
});

it('sends the login in the header and the query, and passes the answer to the callback', async () => {
  const callback = vi.fn();
  await TestBed.inject(ReserveApiService).reserveSend({ url, data, callback }, 'noSupplier');
  const { authstr } = sent.headers;
  expect(sent.address.pathname).toBe('/api/v1/order/tmc/order/getOrderInfo/a%2Fb');
  expect(Object.fromEntries(sent.address.searchParams)).toEqual({ ...data, authstr });
  // Compares the whole set of headers, so it also proves that `supplier` and `agentType` are left
  // out when they have no value.
  expect(sent.headers).toEqual({
    'Content-Type': 'application/json',
    auth: '%7B%22username%22%3A%22%22%2C%22password%22%3A%22%22%7D',
    staffid: 's1',
    authstr: expect.stringMatching(/.{20}/),
  });
  expect(callback.mock.calls).toEqual([[{ code: 0 }]]);
});

it('posts to the default supplier, and does not call the callback after a failure', async () => {
  const [service, callback] = [TestBed.inject(ReserveApiService), vi.fn()];
  service.setAgentType('2');
  // Works after `beforeEach`, because the replaced `fetch` reads `status` only when it is called.
  status = 500;
  await expect(service.reserveSend({ url, data, method: 'post', callback })).rejects.toMatchObject({ status });
  expect(sent).toMatchObject({ method: 'POST', headers: { supplier: 'meiya', agentType: '2' } });
  // A POST carries the login in its JSON body instead of the query, with the same text as in the
  // header.
  expect(JSON.parse(sent.body!)).toEqual({ ...data, authstr: sent.headers['authstr'] });
  expect(callback).not.toHaveBeenCalled();
});
