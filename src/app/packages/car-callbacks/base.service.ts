/*
 * Gives the car services their shared way to reach servers and to read replies. A reply is
 * unwrapped to its data, or turned into a `CustomerError` that carries the server's code and
 * message. Subclasses add their own paths to the hosts and let `handleNodeResponse` decide between
 * the two.
 */
import { inject } from '@angular/core';
import { environment } from '@api/environment';
import { Refusal } from '@shared/refusal';
import { CarHttpClient } from './car-http-client';

/** Replies from the auth server and the place server. */
export interface NodeReply<T> {
  code?: number | null;
  msg?: string;
  data: T;
}

export class CustomerError extends Refusal<number | undefined> {
  constructor(
    code: number | undefined,
    msg: string | undefined,
    readonly detailMsg: string,
  ) {
    super(code, msg ?? '');
  }

  /**
   * `JSON.stringify` uses this, so the written error has exactly these three fields.
   */
  toJSON(): object {
    return { code: this.code, msg: this.msg, detailMsg: this.detailMsg };
  }
}

export abstract class BaseService {
  protected readonly http = inject(CarHttpClient);

  getAuthServerHost(): string {
    return environment.authServerHost;
  }

  // Nothing in the app uses this yet.
  getServerHost(): string {
    return environment.serverHost;
  }

  getPlaceServerHost(): string {
    return environment.placeServer;
  }

  handleNodeResponse<T>({ code, msg, data }: NodeReply<T>): T {
    // A missing code, null, 0 and 200 all count as success. With 404, `handleError` throws, so
    // `data` isn't read.
    return code && code !== 200 ? this.handleError(code, msg) : data;
  }

  // Nothing in the app uses this yet.
  handleJavaResponse<T>(reply: T): T {
    return reply;
  }

  handleError(code: number | undefined, msg: string | undefined, detail = '请求服务器发生错误'): never {
    throw new CustomerError(code, msg, detail);
  }

  protected async askAuthServer<T>(path: string, body: object): Promise<T> {
    // Host and path are joined as they are, so `path` has to bring its leading slash.
    return this.handleNodeResponse(await this.http.post<NodeReply<T>>(this.getAuthServerHost() + path, body));
  }
}
