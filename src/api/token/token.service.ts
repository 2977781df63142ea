import { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef, Injectable, inject } from '@angular/core';
import { date } from '@shared/dates';
import { errorText } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { withTimeout, answerTimeout, retryAfter } from '@shared/timeouts';
import { type BaseData, ServerClient } from '@shared/server-client';
import { storedRecord } from '@shared/stored-key';
import { digest } from '../digest';
import { TokenConfigService } from './token-config.service';
import { TokenStaticService } from './token-static.service';

/** The answer of the token service. Fields that aren't listed here are stored, too. */
export interface TokenRecord {
  token: string;
  tokenExpiredAt: string | number;
  /** The time until which the token can be refreshed. */
  refreshExpiredAt: string | number;
  refreshKey: string;
  /** The account that was last typed on the login page, which may be another user's. */
  name: string;
}

export interface TokenCredentials {
  username: string | undefined;
  /** The authentication string of the stored login. */
  password: string;
  /** Id of the staff record that the user acts as. */
  extra: string | null;
  type: 'staff';
}

export const storedToken = storedRecord<TokenRecord>('token_data', 'company');

/** A token is refreshed if it expires within this number of milliseconds. */
const margin = 300_000;

/**
 * Manages the bearer token of the booking, car and pay services. The token is deleted when the user or the company
 * changes.
 */
@Injectable({ providedIn: 'root' })
export class ChengfanTokenService extends ServerClient {
  private readonly config = inject(TokenConfigService);
  private readonly held = inject(TokenStaticService);
  /** Callers that need the same answer share one request. */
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

  /** The stored token, refreshed if necessary. Null if a new login to the token service is needed. */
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

  /**
   * Returns a new token after a service has refused the old one. Requests refused with the same token share the new
   * one.
   */
  async inPlaceOf(refused: string): Promise<string | undefined> {
    if (storedToken.get()?.token === refused) storedToken.remove();
    return (await this.config._config.getToken?.())?.token;
  }

  async getTokenByUserInfo(credentials: TokenCredentials): Promise<TokenRecord> {
    return this.keep(await this.ask(credentials));
  }

  /** Doesn't store the token, which may be for another company than the current one. */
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

  private async post(path: string, body: object): Promise<TokenRecord> {
    const asked = this.send<Reply | null>('POST', path, body, undefined, 'renews');
    // The user's action waits for this token, so the request must fail before the action's timeout.
    const reply = await withTimeout(asked, answerTimeout - retryAfter).catch((error) => {
      throw error instanceof HttpErrorResponse && refusals.includes(error.status) ? error.error : error;
    });
    if (reply?.token) return reply;
    // Some errors arrive with HTTP 200. A code such as 500 or -500 means a fault of the service, not a refusal.
    throw reply && !/^-?5\d\d$/.test(`${reply.code}`) ? reply : new Error(errorText(reply));
  }
}

type Reply = TokenRecord & { code?: number };

const isGood = (until: string | number) => date(until).valueOf() - Date.now() > margin;

/**
 * The service refuses a login with these HTTP statuses. Other error statuses mean that the service could not answer.
 */
const refusals = [400, 401, 403];

/** The token service's refusals arrive as response bodies, all other failures as errors. */
export function isRefusal(error: unknown): boolean {
  return !(error instanceof Error || error instanceof HttpErrorResponse);
}

function refreshSign({ token, refreshKey }: TokenRecord): string {
  const seconds = Math.round(Date.now() / 1000)
    .toString(16)
    .toUpperCase();
  return digest(token + seconds + refreshKey).toUpperCase() + seconds;
}
