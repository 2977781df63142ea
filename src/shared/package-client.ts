import { Refusal } from './refusal';
import { type BaseData, ServerClient } from './server-client';
import { type UrlPath } from './url-path';

export interface PackageReply<Data> {
  /** 200, or the code with which the service refused. */
  code: number | string;
  msg: string;
  /** The whole body, also of a refusal. */
  data: Data;
}

/**
 * What the packages' clients have in common. Callers write and read keys in camelCase; a null in a body arrives as an
 * empty record, so they leave such keys out or send "". A refusal with a success status resolves, with its code, and
 * `dataOf` throws it; an error status rejects.
 */
export abstract class PackageClient<Options = void> extends ServerClient<Options> {
  abstract override getBaseData(options?: Options): Promise<BaseData>;

  /** A query is part of the path. */
  async $httpGet<Data>(path: UrlPath, options?: Options): Promise<PackageReply<Data>> {
    return this.handleData(await this.send<Data>('GET', path, undefined, options));
  }

  async $httpPost<Data>(path: UrlPath, body: unknown, options?: Options): Promise<PackageReply<Data>> {
    return this.handleData(await this.send<Data>('POST', path, body, options));
  }

  /** A POST that only looks. */
  async $httpQuery<Data>(path: UrlPath, body: unknown, options?: Options): Promise<PackageReply<Data>> {
    return this.handleData(await this.send<Data>('POST', path, body, options, 'looks'));
  }

  // Nothing in the app uses this yet.
  async $httpPut<Data>(path: UrlPath, body: unknown, options?: Options): Promise<PackageReply<Data>> {
    return this.handleData(await this.send<Data>('PUT', path, body, options));
  }

  /** Gives the data, as `query`, `change` and `mark` do; a refusal is thrown. */
  async get<Data>(path: UrlPath, options?: Options): Promise<Data> {
    return dataOf(await this.$httpGet<Data>(path, options));
  }

  async query<Data>(path: UrlPath, body: unknown, options?: Options): Promise<Data> {
    return dataOf(await this.$httpQuery<Data>(path, body, options));
  }

  /** For what must not be done twice. */
  async change<Data>(path: UrlPath, body: unknown): Promise<NonNullable<Data>> {
    return recordOf(dataOf(await this.$httpPost<Data>(path, body)));
  }

  /** A GET that changes something, and may answer nothing. */
  async mark(path: UrlPath): Promise<unknown> {
    return dataOf(this.handleData(await this.send('GET', path, undefined, undefined, 'changes')));
  }

  /** The services answer a success with the bare record. */
  handleData<Data>(data: Data): PackageReply<Data> {
    const { code, message } = (data ?? {}) as { code?: number | string; message?: string };
    if (!code) return { code: 200, msg: '', data };
    // The token may be why. If no new one can be had, the next request says so.
    this.getBaseData().catch(() => {});
    return { code, msg: message || '', data };
  }
}

/** The data of a reply; a refusal is thrown. */
export function dataOf<Data>({ code, msg, data }: PackageReply<Data>): Data {
  if (code !== 200) throw new Refusal(code, msg);
  return data;
}

/** What an order, a refund or the like is answered with. An empty reply has broken off, and doesn't say that nothing was done. */
export function recordOf<Data>(reply: Data): NonNullable<Data> {
  if (reply == null) throw Object.assign(new Refusal('', ''), { isUnanswered: true });
  return reply;
}

/** The host's address for a package's service. Without one nothing is sent. */
export function addressIn(base: { api?: string } | null | undefined): string {
  if (!base?.api) throw new Error('not config server config at getBaseData()');
  return base.api;
}
