import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { errorText } from '@shared/error-text';
import { type UrlPath } from '@shared/url-path';
import { firstValueFrom } from 'rxjs';
import { ApiInitService } from '../api-init.service';
import { ERROR_CODE_C } from '../errors';
import { API } from '../rpc/client';

/** How the host's REST paths answer. */
export interface Reply<T = unknown> {
  /** Some services write it as a text. */
  code: number | string;
  msg?: string;
  data?: T | null;
}

interface RequestOptions {
  /** The query. What is null or undefined is left out. */
  params?: Record<string, string | number | boolean | null | undefined>;
  /** For a path of the newer services, in place of the main server. */
  newer?: boolean;
  headers?: Record<string, string>;
}

type Send = (method: string, path: UrlPath, body: unknown, options?: RequestOptions) => Promise<unknown>;

class Requests {
  constructor(private readonly send: Send) {}

  get<T>(path: UrlPath, options?: RequestOptions): Promise<T> {
    return this.send('GET', path, undefined, options) as Promise<T>;
  }

  post<T>(path: UrlPath, body: unknown, options?: RequestOptions): Promise<T> {
    return this.send('POST', path, body, options) as Promise<T>;
  }

  put<T>(path: UrlPath, body: unknown, options?: RequestOptions): Promise<T> {
    return this.send('PUT', path, body, options) as Promise<T>;
  }

  delete<T>(path: UrlPath, options?: RequestOptions): Promise<T> {
    return this.send('DELETE', path, undefined, options) as Promise<T>;
  }
}

/**
 * The way to the host's REST paths, for services. It gives the reply's `data`, and rejects a refusal with the
 * server's `code` and `msg`:
 *
 *     this.host.get<CostCenter[]>(urlPath`/api/v1/costCenter/find`, { params: { companyId } });
 */
@Injectable({ providedIn: 'root' })
export class HostApi extends Requests {
  /** The same requests with the body as it comes: where the caller reads `code` itself, or there is no envelope. */
  readonly raw: Requests;

  constructor() {
    const http = inject(HttpClient);
    const servers = inject(ApiInitService);
    const send: Send = (method, path, body, { params = {}, newer, headers } = {}) => {
      const base = newer ? servers.APIHostNew : (servers.APIhost ?? API.address);
      const given = Object.entries(params).flatMap(([name, value]) => (value == null ? [] : [[name, value] as const]));
      return firstValueFrom(
        http.request(method, `${base}${path}`, { body, headers, params: Object.fromEntries(given) }),
      );
    };
    super(async (...request) => dataOf((await send(...request)) as Reply | null));
    this.raw = new Requests(send);
  }
}

/** Success is 0, and 200 in some services. */
export function succeeded(reply: Reply | null | undefined): boolean {
  return ['0', '200'].includes(`${reply?.code}`);
}

/** The `data` of a reply; a refusal is thrown. */
export function dataOf<T>(reply: Reply<T> | null): T {
  if (!reply || !succeeded(reply)) throw new ERROR_CODE_C(Number(reply?.code) || 500, errorText({ msg: reply?.msg }));
  return reply.data as T;
}
