import { Injectable, inject } from '@angular/core';
import { ERROR_CODE_C } from '@api/errors';
import { HostApi, type Reply, succeeded } from '@api/http/host-api';
import { type UrlPath, urlPath } from '@shared/url-path';

export interface CoinAccount {
  /** In coins. */
  balance?: number;
}

/** Asks the coin service. */
@Injectable({ providedIn: 'root' })
export class CoinService {
  private readonly host = inject(HostApi);

  /** The coins of a person, by the id of the login account. */
  getCoinAccountByAccountId(accountId: string): Promise<CoinAccount | null> {
    // The spelling is the service's.
    return this.get(urlPath`account/${accountId}?accoutType=2&converted=false`);
  }

  private async get<T>(path: UrlPath): Promise<T | null> {
    const reply = await this.host.raw.get<Reply<T> | null>(urlPath`/api/v1/coin/${path}`);
    if (!succeeded(reply)) throw new ERROR_CODE_C(502, '获取资金账户失败');
    return reply?.data ?? null;
  }
}
