import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { date } from '@shared/dates';
import { errorText } from '@shared/error-text';
import { type BaseData, ServerClient } from '@shared/server-client';
import { storedRecord } from '@shared/stored-key';
import { digest } from '../digest';
import { identity } from '../identity';
import { TokenConfigService } from './token-config.service';
import { TokenStaticService } from './token-static.service';

/** What the token service gives out; further fields are stored along. */
export interface TokenRecord {
  token: string;
  tokenExpiredAt: string | number;
  /** Until then the token can still be refreshed. */
  refreshExpiredAt: string | number;
  refreshKey: string;
  /** The user name that was sent. It says nothing of whose token this is: automatic logins send an old one. */
  name: string;
  /** The `identity` that it was given to, noted by the app. */
  owner?: string;
}

export interface TokenCredentials {
  username: string | undefined;
  /** The authentication string of the stored login. */
  password: string;
  /** Id of the staff that the user acts as. */
  extra: string | null;
  type: 'staff';
}

export const storedToken = storedRecord<TokenRecord>('token_data', 'person');

/** Milliseconds that a token must still be good for. */
const margin = 300_000;

/** Gets, refreshes and keeps the bearer token of the booking, car and pay services. */
@Injectable({ providedIn: 'root' })
export class ChengfanTokenService extends ServerClient {
  private readonly config = inject(TokenConfigService);
  private readonly held = inject(TokenStaticService);
  /** Requests under way, which those who ask for the same meanwhile share. */
  private readonly requests = new Map<string, Promise<TokenRecord>>();

  constructor() {
    super();
    const stored = storedToken.get();
    if (stored?.owner) this.held.hold(stored.token, stored.owner);
  }

  getBaseData(): Promise<BaseData> {
    return this.config._config.getBaseData();
  }

  /** The user's stored token, refreshed if need be; null when only a new login helps. */
  async getToken(): Promise<{ token: string } | null> {
    const stored = storedToken.get();
    if (stored?.owner !== identity()) return null;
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
    return this.ask('/cloud-auth/login', credentials, identity(credentials.extra));
  }

  refreshToken(token: string, refreshSign: string): Promise<TokenRecord> {
    return this.ask('/cloud-auth/token/refresh', { token, refreshSign }, identity());
  }

  /** Fails with the body of the service's refusal, or with an error where there is none. */
  private ask(path: string, body: object, owner: string): Promise<TokenRecord> {
    const asker = identity();
    const key = [path, asker, owner].join(' ');
    const request =
      this.requests.get(key) ??
      this.post(path, body)
        .finally(() => {
          this.requests.delete(key);
          // In place of the token, and of a refusal too: neither is meant for who is signed in now.
          if (identity() !== asker) throw new Error('登录状态已改变，请重试');
        })
        .then((record) => {
          storedToken.set({ ...record, owner });
          this.held.hold(record.token, owner);
          return record;
        });
    this.requests.set(key, request);
    return request;
  }

  private async post(path: string, body: object): Promise<TokenRecord> {
    const reply = await this.send<Reply | null>('POST', path, body).catch((error) => {
      throw error instanceof HttpErrorResponse && refusals.includes(error.status) ? error.error : error;
    });
    if (reply?.token) return reply;
    // Some failures come with the status 200. The codes from 500 on, of either sign, are the service's own trouble.
    throw reply && !/^-?5\d\d$/.test(`${reply.code}`) ? reply : new Error(errorText(reply));
  }
}

type Reply = TokenRecord & { code?: number };

/** The statuses with which the service says no. All others tell that it could not answer. */
const refusals = [400, 401, 403];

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
