import { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, Injectable, inject } from '@angular/core';
import { date } from '@shared/dates';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { inTime, patience, secondTry } from '@shared/patience';
import { type BaseData, ServerClient } from '@shared/server-client';
import { storedRecord } from '@shared/stored-key';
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
  /** The user name that was sent. It says nothing of whose token this is: automatic logins send an old one. */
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

export const storedToken = storedRecord<TokenRecord>('token_data', 'company');

/** Milliseconds that a token must still be good for. */
const margin = 300_000;

/** Gets, refreshes and keeps the bearer token of the booking, car and pay services, as long as the user is the same. */
@Injectable({ providedIn: 'root' })
export class ChengfanTokenService extends ServerClient {
  private readonly config = inject(TokenConfigService);
  private readonly held = inject(TokenStaticService);
  /** Requests under way, which those who ask for the same meanwhile share. */
  private readonly requests = new Map<string, Promise<TokenRecord>>();

  constructor() {
    super();
    const stored = storedToken.get();
    if (stored && isGood(stored.tokenExpiredAt)) this.held.token = stored.token;
    inject(EventBus).subscribe(identityChanged, () => this.forget(), inject(DestroyRef));
  }

  getBaseData(): Promise<BaseData> {
    return this.config._config.getBaseData();
  }

  /** The user's stored token, refreshed if need be; null when only a new login helps. */
  async getToken(): Promise<{ token: string } | null> {
    const stored = storedToken.get();
    if (!stored) return null;
    if (isGood(stored.tokenExpiredAt)) {
      this.held.token = stored.token;
      return { token: stored.token };
    }
    if (!isGood(stored.refreshExpiredAt)) return null;
    try {
      const { token } = await this.refreshToken(stored.token, refreshSign(stored));
      return { token };
    } catch (error) {
      console.error('refresh token error', error);
      return null;
    }
  }

  /** A new token once a service has refused this one, whatever its dates say. All who were refused with it share one. */
  async inPlaceOf(refused: string): Promise<string | undefined> {
    if (storedToken.get()?.token === refused) storedToken.remove();
    return (await this.config._config.getToken?.())?.token;
  }

  /** Logs in to the token service, and keeps the token. */
  async getTokenByUserInfo(credentials: TokenCredentials): Promise<TokenRecord> {
    return this.keep(await this.ask(credentials));
  }

  /** Logs in to the token service without keeping the token, which may be for another company than the user's. */
  ask(credentials: TokenCredentials): Promise<TokenRecord> {
    return this.once(`login ${credentials.extra}`, () => this.post('/cloud-auth/login', credentials));
  }

  async refreshToken(token: string, refreshSign: string): Promise<TokenRecord> {
    return this.keep(await this.once('refresh', () => this.post('/cloud-auth/token/refresh', { token, refreshSign })));
  }

  keep(record: TokenRecord): TokenRecord {
    storedToken.set(record);
    this.held.token = record.token;
    return record;
  }

  private forget(): void {
    storedToken.remove();
    this.held.token = '';
    this.requests.clear();
  }

  private once(key: string, ask: () => Promise<TokenRecord>): Promise<TokenRecord> {
    const request = this.requests.get(key) ?? ask();
    this.requests.set(key, request);
    const end = () => this.requests.get(key) === request && this.requests.delete(key);
    request.then(end, end);
    return request;
  }

  /** Fails with the body of the service's refusal, or with an error where there is none. */
  private async post(path: string, body: object): Promise<TokenRecord> {
    const asked = this.send<Reply | null>('POST', path, body, undefined, 'renews');
    // All that needs a token waits with it, and has to fail while somebody still waits.
    const reply = await inTime(asked, patience - secondTry).catch((error) => {
      throw error instanceof HttpErrorResponse && refusals.includes(error.status) ? error.error : error;
    });
    if (reply?.token) return reply;
    // Some failures come with the status 200. The codes from 500 on, of either sign, are the service's own trouble.
    throw reply && !/^-?5\d\d$/.test(`${reply.code}`) ? reply : new Error(errorText(reply));
  }
}

type Reply = TokenRecord & { code?: number };

const isGood = (until: string | number) => date(until).valueOf() - Date.now() > margin;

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
