import { Injectable, inject } from '@angular/core';
import { ERROR_CODE_C } from '@api/errors';
import { HostApi, type Reply, succeeded } from '@api/http/host-api';
import { type UrlPath, urlPath } from '@shared/url-path';

export interface CoinAccount {
  /** In coins. */
  balance?: number;
}

interface CoinTradeRecord {
  /** A value of `tradeType`: the reason why coins were added or taken. */
  tradeType: number;
  amount: number | string;
  remark?: string | null;
  /** Some replies have `created_at`, others `createdAt`. */
  created_at?: string | null;
  createdAt?: string | null;
  tradeNo?: string;
}

interface TradeRecordQuery {
  /** `id` is the id of the coin account, `outId` that of its owner. */
  id: string;
  outId: string;
  converted: boolean;
  offset: number;
  limit: number;
}

interface CoinMovement {
  amount: number;
  remark: string;
}

// `accoutType` is spelt like this in the service.
const inCoins = urlPath`accoutType=2&converted=false`;

@Injectable({ providedIn: 'root' })
export class CoinService {
  private readonly host = inject(HostApi).raw;

  // Nothing in the app uses this yet.
  getCoinAccount(accountId: string): Promise<CoinAccount | null> {
    return this.getCoinAccountByAccountId(accountId);
  }

  /** `accountId` is the id of the person's login account. */
  getCoinAccountByAccountId(accountId: string): Promise<CoinAccount | null> {
    return this.get(urlPath`/account/${accountId}?${inCoins}`);
  }

  // Nothing in the app uses this yet.
  getCoinAccountByCompanyId(companyId: string): Promise<CoinAccount | null> {
    return this.get(urlPath`/company/${companyId}?${inCoins}`);
  }

  getTradeRecord(id: string): Promise<CoinTradeRecord | null> {
    return this.get(urlPath`/getTradeRecord/${id}`);
  }

  // Nothing in the app uses this yet.
  getTradeRecords({ id, outId, converted, offset, limit }: TradeRecordQuery): Promise<CoinTradeRecord[] | null> {
    const query = urlPath`id=${id}&outId=${outId}&converted=${converted}&offset=${offset}&limit=${limit}`;
    return this.get(urlPath`/getTradeRecords?${query}`);
  }

  // Nothing in the app uses this yet.
  createCoinAccount(body: { accountId: string }): Promise<CoinAccount | null> {
    return this.post(urlPath``, body);
  }

  // Nothing in the app uses this yet.
  /** Adds coins to the company's account. */
  updateBalance(body: CoinMovement): Promise<CoinAccount | null> {
    return this.post(urlPath`/updateBalance`, body);
  }

  // Nothing in the app uses this yet.
  /** Transfers coins from the company to a person. */
  transferMoney(body: CoinMovement & { accountId: string }): Promise<CoinAccount | null> {
    return this.post(urlPath`/transferMoney`, body);
  }

  private async get<T>(path: UrlPath): Promise<T | null> {
    return dataOf(await this.host.get<Reply<T> | null>(urlPath`/api/v1/coin${path}`));
  }

  private async post<T>(path: UrlPath, body: object): Promise<T | null> {
    return dataOf(await this.host.post<Reply<T> | null>(urlPath`/api/v1/coin${path}`, body));
  }
}

function dataOf<T>(reply: Reply<T> | null): T | null {
  if (!succeeded(reply)) throw new ERROR_CODE_C(502, '获取资金账户失败');
  return reply?.data ?? null;
}
