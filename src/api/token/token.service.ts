import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { date } from '@shared/dates';
import { lastLoginUser } from '@shared/login-keys';
import { storedRecord } from '@shared/stored-key';
import { firstValueFrom } from 'rxjs';
import { digest } from '../digest';
import { TokenConfigService } from './token-config.service';
import { TokenStaticService } from './token-static.service';

/** What the token service gives out; further fields are stored along. */
export interface TokenRecord {
  token: string;
  tokenExpiredAt: string | number;
  /** Until then the token can still be refreshed. */
  refreshExpiredAt: string | number;
  refreshKey: string;
  /** The user whom the token belongs to. */
  name: string;
}

export interface TokenCredentials {
  username: string | undefined;
  /** The authentication string of the stored login. */
  password: string;
  /** Id of the staff that the user acts as. */
  extra: string | null;
  type: 'staff';
}

export const storedToken = storedRecord<TokenRecord>('token_data');

/** Milliseconds that a token must still be good for. */
const margin = 300_000;

/** Gets, refreshes and keeps the bearer token of the booking, car and pay services. */
@Injectable({ providedIn: 'root' })
export class ChengfanTokenService {
  private readonly http = inject(HttpClient);
  private readonly config = inject(TokenConfigService);
  private readonly held = inject(TokenStaticService);

  constructor() {
    const stored = this.stored();
    if (stored && stored.name === lastLoginUser.get()) this.held.token = stored.token;
  }

  /** The stored record, whoever it belongs to. */
  stored(): TokenRecord | undefined {
    return storedToken.get();
  }

  /** Takes the token out of all further requests. What is stored stays. */
  forget(): void {
    this.held.token = '';
  }

  /** The stored token, refreshed if need be; null when only a new login helps. */
  async getToken(): Promise<{ token: string } | null> {
    const stored = this.stored();
    if (!stored) return null;
    const now = Date.now();
    if (date(stored.tokenExpiredAt).valueOf() - now > margin) {
      this.held.token = stored.token;
      return { token: stored.token };
    }
    if (!(date(stored.refreshExpiredAt).valueOf() - now > margin)) return null;
    try {
      const { token } = await this.refreshToken(stored.token, refreshSign(stored));
      return { token };
    } catch (error) {
      console.error('refresh token error', error);
      return null;
    }
  }

  /** Logs in to the token service. */
  getTokenByUserInfo(credentials: TokenCredentials): Promise<TokenRecord> {
    return this.fetch('/cloud-auth/login', credentials);
  }

  refreshToken(token: string, refreshSign: string): Promise<TokenRecord> {
    return this.fetch('/cloud-auth/token/refresh', { token, refreshSign });
  }

  /** Fails with the body of the service's refusal, or with the failure itself when the service gave no answer. */
  private async fetch(path: string, body: object): Promise<TokenRecord> {
    const { api } = await this.config._config.getBaseData();
    const record = await firstValueFrom(this.http.post<TokenRecord>(api + path, body)).catch((error) => {
      throw error instanceof HttpErrorResponse && !gatewayFailures.includes(error.status) ? error.error : error;
    });
    if (!record?.token) throw record;
    storedToken.set(record);
    this.held.token = record.token;
    return record;
  }
}

/** No answer at all, or one that stands for none. */
const gatewayFailures = [0, 502, 503, 504];

/** Tells the token service's own refusal from every other failure of a login or refresh. */
export function isRefusal(error: unknown): boolean {
  return !(error instanceof Error || error instanceof HttpErrorResponse);
}

function refreshSign({ token, refreshKey }: TokenRecord): string {
  const seconds = Math.round(Date.now() / 1000)
    .toString(16)
    .toUpperCase();
  return digest(token + seconds + refreshKey).toUpperCase() + seconds;
}
