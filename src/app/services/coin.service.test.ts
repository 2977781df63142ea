/*
 * Feeds replies through `getCoinAccountByAccountId` to check which ones count as success. Code 0
 * and '200' give the data, or null if there is none, while -1, a null code and an empty reply end
 * in the same error.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '@api/api-init.service';
import { CoinService } from './coin.service';

const refused = { code: 502, msg: '获取资金账户失败' };

it.each([
  [{ code: 0, data: { balance: 8 } }, { balance: 8 }],
  [{ code: '200', data: { balance: 8 } }, { balance: 8 }],
  [{ code: 0 }, null],
  [{ code: -1, data: { balance: 8 } }, refused],
  [{ code: null, data: { balance: 8 } }, refused],
  [null, refused],
])('reads the reply %j of the coin service as %j', async (reply, result) => {
  const servers = { APIhost: 'https://a.test' };
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), { provide: ApiInitService, useValue: servers }],
  });
  const asked = TestBed.inject(CoinService).getCoinAccountByAccountId('a1');
  TestBed.inject(HttpTestingController)
    .expectOne('https://a.test/api/v1/coin/account/a1?accoutType=2&converted=false')
    .flush(reply);
  // Turns a rejection into plain data, so that one table column can hold both results and errors.
  expect(await asked.catch((error) => error.toJSON())).toEqual(result);
});
