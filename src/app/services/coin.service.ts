import { Injectable, inject } from '@angular/core';
import { ERROR_CODE_C } from '@api/errors';
import { HostApi, type Reply, succeeded } from '@api/http/host-api';
import { type UrlPath, urlPath } from '@shared/url-path';

export interface CoinAccount {
  /** In coins. */
  balance?: number;
}

interface CoinTradeRecord {
  /** One of `tradeType`. */
  tradeType: number;
  amount: number | string;
  remark?: string | null;
  /** Whether `created_at` or `createdAt` comes depends on the server's address. */
  created_at?: string | null;
  createdAt?: string | null;
  tradeNo?: string;
}

interface TradeRecordQuery {
  /** Of the coin account. */
  id: string;
  /** Of the coin account's owner. */
  outId: string;
  converted: boolean;
  offset: number;
  limit: number;
}

interface CoinMovement {
  amount: number;
  remark: string;
}

// The spelling is the service's.
const inCoins = urlPath`accoutType=2&converted=false`;

/** Asks the coin service. */
@Injectable({ providedIn: 'root' })
export class CoinService {
  private readonly host = inject(HostApi).raw;

  // Nothing in the app uses this yet.
  getCoinAccount(accountId: string): Promise<CoinAccount | null> {
    return this.getCoinAccountByAccountId(accountId);
  }

  /** The coins of a person, by the id of the login account. */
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
  /** Tops up the company's account. */
  updateBalance(body: CoinMovement): Promise<CoinAccount | null> {
    return this.post(urlPath`/updateBalance`, body);
  }

  // Nothing in the app uses this yet.
  /** Gives coins of the company to a person. */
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
