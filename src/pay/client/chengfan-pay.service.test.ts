/*
 * Tests the pay client through its public service, with Angular's HTTP testing backend instead of
 * a network. Each test starts with empty local storage and a newly configured client. The host's
 * hooks read a shared variable, so a test can move the server by assigning to it. A helper sends
 * one request, answers it and returns both the address and the outcome.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Navigation } from '@app/navigation';
import { isUnanswered } from '@shared/error-text';
import { dataOf } from '@shared/package-client';
import { CFHttpService } from '../cf-http.service';
import { PayPageService } from '../pay-page.service';
import { ChengfanPayService } from './chengfan-pay.service';
import { EPaymentMethod } from './payment-method';

describe('the pay client', () => {
  let client: ChengfanPayService;
  let api: string;
  // `getBaseData` reads `api` when it is called, not when this object is made. There is no
  // `orderPay` here, on which the Alipay test below depends.
  const host = { getToken: async () => '', getBaseData: async () => ({ api }), getImgSourceUrl: async () => '' };
  const alipayOrder = { payType: 'ALIPAY', payStr: 'order' } as const;

  beforeEach(async () => {
    // A developer's address left over from another test would redirect the requests.
    localStorage.clear();
    api = 'https://api.test';
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Navigation, useValue: { activeStack: { push: async () => true } } },
      ],
    });
    client = TestBed.inject(ChengfanPayService);
    await client.config(host);
  });

  async function readTrade(reply: object | null = {}) {
    // Turns a rejection into a string, so that one table can hold both successes and failures.
    const result = client.getTradeRecord({ tradeId: '7' }).catch((error: Error) => `failed: ${error.message}`);
    // The request goes out only after the client has asked for its address asynchronously.
    // `expectOne` throws until then, so it is retried.
    const sent = await vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne({ method: 'POST' }));
    sent.flush(reply);
    return { address: sent.request.url, result: await result };
  }

  // Code 0 passes as data because it is falsy, while 7 is a refusal, here with an empty message.
  it.each([
    [{ amount: 5 }, { amount: 5 }],
    [{ code: 0 }, { code: 0 }],
    [{}, {}],
    [{ code: 200, message: '交易不存在' }, 'failed: 交易不存在'],
    [{ code: 7 }, 'failed: '],
    [null, 'failed: '],
  ])('turns the reply %j into %j', async (reply, result) => {
    expect((await readTrade(reply)).result).toEqual(result);
  });

  it("doesn't treat an empty reply to a payment as a refusal", async () => {
    // If the payment resolved, `paid` would be the reply and not true, so the test would fail as
    // well.
    const paid = client.cfPay({ tradeId: '7', payMode: EPaymentMethod.ALIPAY, buyerId: '' }).catch(isUnanswered);
    (await vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne({ method: 'POST' }))).flush(null);
    expect(await paid).toBe(true);
  });

  // In these rows only plain http with the 192.168 host itself is accepted, and a slash at the end
  // is dropped. Text that merely contains such an address falls back to the host's address.
  it.each([
    ['http://192.168.1.20:8080', 'http://192.168.1.20:8080'],
    ['http://192.168.1.20/pay/', 'http://192.168.1.20/pay'],
    ['https://192.168.1.20', 'https://api.test'],
    ['http://10.0.0.2', 'https://api.test'],
    ['http://192.168.1.20.evil.test', 'https://api.test'],
    ['http://192.168.1.20@evil.test', 'https://api.test'],
    ['https://evil.test/?http://192.168.1.20', 'https://api.test'],
    ['see http://192.168.1.20', 'https://api.test'],
  ])("with the developer's address %s, sends requests to %s", async (stored, base) => {
    localStorage.setItem('CHENGFAN_PAY_API', stored);
    expect((await readTrade()).address).toBe(`${base}/chengfan-pay/trade/getTradeRecord`);
  });

  it('asks the host for the address before each request', async () => {
    await readTrade();
    api = 'https://other.test';
    expect((await readTrade()).address).toContain(api);
    // No reply is sent for this call, so it must fail before a request goes out, or the promise
    // would stay pending.
    api = '';
    await expect(client.getAccounts()).rejects.toThrow('not config server config at getBaseData()');
  });

  it("opens Alipay only with the host's own hook, even if the car package has configured the client since then", async () => {
    const screens = TestBed.inject(PayPageService);
    await screens.config(host);
    await expect(client.orderPay(alipayOrder)).rejects.toThrow('not implements function orderPay');

    await screens.config({ ...host, orderPay: async ({ payStr }) => `asked for ${payStr}` });
    // Plays the part of the car package: these hooks replace the ones set through `screens`, and
    // `orderPay` is gone.
    await client.config(host);
    await expect(client.orderPay(alipayOrder)).rejects.toThrow('not implements function orderPay');
    // `pay` puts the remembered hooks back. It doesn't wait for `client.config`, but the hooks are
    // replaced before that method first awaits, so the next line already finds `orderPay`.
    await screens.pay({ tradeId: '7', orderId: '', payMoney: 0, orderType: 'train' });
    expect(await client.orderPay(alipayOrder)).toBe('asked for order');
  });

  it('treats the code 200 as a refusal, unlike the HTTP client of the pay pages', () => {
    const http = TestBed.inject(CFHttpService);
    const read = (reply: object) => dataOf(http.handleData(reply));
    // A reply without a code comes back whole, so the last result is the object and not 1.
    expect([{ code: 200, data: 1 }, { code: 0, data: 1 }, { data: 1 }].map(read)).toEqual([1, 1, { data: 1 }]);
    expect(() => read({ code: 500, msg: '', message: '故障' })).toThrow('故障');
  });
});
