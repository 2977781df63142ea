import { Injectable, inject } from '@angular/core';
import { errorText } from '@shared/error-text';
import { type BaseData, ServerClient } from '@shared/server-client';
import { type UrlPath } from '@shared/url-path';
import { ApiInitService } from '../api-init.service';
import { ERROR_CODE_C } from '../errors';
import { API } from '../rpc/client';

export interface Reply<T = unknown> {
  /** Some services send the code as text. */
  code: number | string;
  msg?: string;
  data?: T | null;
}

interface RequestOptions {
  /** Null and undefined are left out. */
  params?: Record<string, string | number | boolean | null | undefined>;
  headers?: Record<string, string>;
  /** The address of another server than the main one. */
  api?: string;
}

/** Like `HostApi`, but returns the whole reply, and doesn't check its `code`. */
@Injectable({ providedIn: 'root' })
class RawHostApi extends ServerClient<RequestOptions> {
  private readonly servers = inject(ApiInitService);

  getBaseData({ params = {}, headers, api }: RequestOptions = {}): [BaseData] {
    const given = Object.entries(params).flatMap(([name, value]) => (value == null ? [] : [[name, value] as const]));
    const address = api ?? this.servers.APIhost ?? API.address;
    return [{ api: address, headers, params: Object.fromEntries(given) }];
  }

  get<T>(path: UrlPath, options?: RequestOptions): Promise<T> {
    return this.send('GET', path, undefined, options);
  }

  post<T>(path: UrlPath, body: unknown, options?: RequestOptions): Promise<T> {
    return this.send('POST', path, body, options);
  }

  /** A POST that only reads, so it may be sent twice. */
  query<T>(path: UrlPath, body: unknown, options?: RequestOptions): Promise<T> {
    return this.send('POST', path, body, options, 'looks');
  }

  /** A POST that requests a new token. It may be sent twice, and only the second answer is then used. */
  renew<T>(path: UrlPath, body: unknown): Promise<T> {
    return this.send('POST', path, body, undefined, 'renews');
  }

  put<T>(path: UrlPath, body: unknown, options?: RequestOptions): Promise<T> {
    return this.send('PUT', path, body, options);
  }

  delete<T>(path: UrlPath, options?: RequestOptions): Promise<T> {
    return this.send('DELETE', path, undefined, options);
  }
}

/**
 * Sends requests to the main server's REST API. Returns the `data` of the reply, or rejects with the server's `code`
 * and `msg`:
 *
 *     this.host.get<CostCenter[]>(urlPath`/api/v1/costCenter/find`, { params: { companyId } });
 */
@Injectable({ providedIn: 'root' })
export class HostApi extends RawHostApi {
  /** Returns the whole reply, for callers that read `code` themselves, and for replies without a `code`. */
  readonly raw = inject(RawHostApi);

  protected override async send<T>(...request: Parameters<RawHostApi['send']>): Promise<T> {
    return dataOf(await super.send<Reply<T> | null>(...request));
  }
}

/** The code for success is 0, but 200 in some services. */
export function succeeded(reply: Reply | null | undefined): boolean {
  return ['0', '200'].includes(`${reply?.code}`);
}

export function dataOf<T>(reply: Reply<T> | null): T {
  if (!reply || !succeeded(reply)) throw new ERROR_CODE_C(Number(reply?.code) || 500, errorText({ msg: reply?.msg }));
  return reply.data as T;
}
