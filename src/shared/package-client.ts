import { Refusal } from './refusal';
import { type BaseData, ServerClient } from './server-client';
import { type UrlPath } from './url-path';

export interface PackageReply<Data> {
  /** 200, or the error code of the service. */
  code: number | string;
  msg: string;
  /** The whole response body, also of an error. */
  data: Data;
}

/**
 * Base class of the HTTP clients of the booking, pay and car packages. Callers use camelCase keys. A null in a body
 * becomes an empty object, so leave such keys out or send "".
 *
 * Some errors arrive with HTTP 200 and an error code in the body. Then the methods `$http…` resolve, and `dataOf`
 * throws the error.
 */
export abstract class PackageClient<Options = void> extends ServerClient<Options> {
  abstract override getBaseData(options?: Options): Promise<BaseData>;

  /** Query parameters are part of `path`. */
  async $httpGet<Data>(path: UrlPath, options?: Options): Promise<PackageReply<Data>> {
    return this.handleData(await this.send<Data>('GET', path, undefined, options));
  }

  async $httpPost<Data>(path: UrlPath, body: unknown, options?: Options): Promise<PackageReply<Data>> {
    return this.handleData(await this.send<Data>('POST', path, body, options));
  }

  /** A POST that only reads, so it may be sent twice. */
  async $httpQuery<Data>(path: UrlPath, body: unknown, options?: Options): Promise<PackageReply<Data>> {
    return this.handleData(await this.send<Data>('POST', path, body, options, 'looks'));
  }

  // Nothing in the app uses this yet.
  async $httpPut<Data>(path: UrlPath, body: unknown, options?: Options): Promise<PackageReply<Data>> {
    return this.handleData(await this.send<Data>('PUT', path, body, options));
  }

  /** Returns only the data, as `query`, `change` and `mark` do. Throws if the reply has an error code. */
  async get<Data>(path: UrlPath, options?: Options): Promise<Data> {
    return dataOf(await this.$httpGet<Data>(path, options));
  }

  async query<Data>(path: UrlPath, body: unknown, options?: Options): Promise<Data> {
    return dataOf(await this.$httpQuery<Data>(path, body, options));
  }

  /** Never repeats the request, so use this for orders, payments and the like. */
  async change<Data>(path: UrlPath, body: unknown): Promise<NonNullable<Data>> {
    return recordOf(dataOf(await this.$httpPost<Data>(path, body)));
  }

  /** A GET that changes something on the server. The reply may be empty. */
  async mark(path: UrlPath): Promise<unknown> {
    return dataOf(this.handleData(await this.send('GET', path, undefined, undefined, 'changes')));
  }

  /** Only an error has a `code`. The body of a success is the data itself. */
  handleData<Data>(data: Data): PackageReply<Data> {
    const { code, message } = (data ?? {}) as { code?: number | string; message?: string };
    if (!code) return { code: 200, msg: '', data };
    // The token may have expired, so get a new one. If this fails, the next request reports the error.
    this.getBaseData().catch(() => {});
    return { code, msg: message || '', data };
  }
}

export function dataOf<Data>({ code, msg, data }: PackageReply<Data>): Data {
  if (code !== 200) throw new Refusal(code, msg);
  return data;
}

/** Throws if the reply is empty, because the server may or may not have carried out the order, refund or the like. */
export function recordOf<Data>(reply: Data): NonNullable<Data> {
  if (reply == null) throw Object.assign(new Refusal('', ''), { isUnanswered: true });
  return reply;
}

/** The address that the host app has configured for a package's service. */
export function addressIn(base: { api?: string } | null | undefined): string {
  if (!base?.api) throw new Error('not config server config at getBaseData()');
  return base.api;
}
