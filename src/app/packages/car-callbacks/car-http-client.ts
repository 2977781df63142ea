import { HttpHeaders } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type BaseData, ServerClient } from '@shared/server-client';
import { TokenStorage } from './token-storage';

interface CarRequestOptions {
  headers?: HttpHeaders | Record<string, string>;
}

/**
 * Adds the car service's login to requests. If the user is signed in to the app, an interceptor replaces this login
 * with the app's login.
 */
@Injectable({ providedIn: 'root' })
export class CarHttpClient extends ServerClient<CarRequestOptions> {
  private readonly tokens = inject(TokenStorage);

  /** `api` is empty, because callers pass complete addresses. */
  getBaseData(options: CarRequestOptions = {}): [BaseData] {
    let headers = options.headers instanceof HttpHeaders ? options.headers : new HttpHeaders(options.headers);
    const login = { authstr: this.tokens.getAuthString(), staffid: this.tokens.getLoggedStaff()?.id };
    for (const [name, value] of Object.entries(login)) if (value) headers = headers.set(name, value);
    return [{ api: '', headers }];
  }

  get<T>(address: string, options?: CarRequestOptions): Promise<T> {
    return this.send('GET', address, undefined, options);
  }

  /** A POST that only reads, so it may be sent twice. */
  query<T>(address: string, body: unknown): Promise<T> {
    return this.send('POST', address, body, undefined, 'looks');
  }

  post<T>(address: string, body: unknown, options?: CarRequestOptions): Promise<T> {
    return this.send('POST', address, body, options);
  }
}
