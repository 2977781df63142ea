import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { ERROR_CODE_C } from '@api/errors';
import { firstValueFrom } from 'rxjs';

export interface CoinAccount {
  /** In coins. */
  balance?: number;
}

/** Asks the coin service. */
@Injectable({ providedIn: 'root' })
export class CoinService {
  private readonly http = inject(HttpClient);
  private readonly servers = inject(ApiInitService);

  /** The coins of a person, by the id of the login account. */
  getCoinAccountByAccountId(accountId: string): Promise<CoinAccount | null> {
    // The spelling is the service's.
    return this.get(`account/${accountId}?accoutType=2&converted=false`);
  }

  private async get<T>(path: string): Promise<T | null> {
    const reply = await firstValueFrom(
      this.http.get<{ code: number | string; data?: T | null } | null>(`${this.servers.APIhost}/api/v1/coin/${path}`),
    );
    if (!['0', '200'].includes(`${reply?.code}`)) throw new ERROR_CODE_C(502, '获取资金账户失败');
    return reply?.data ?? null;
  }
}
