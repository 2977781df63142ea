import { HttpClient, HttpHeaders } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { TokenStorage } from './token-storage';

interface CarRequestOptions {
  headers?: HttpHeaders | Record<string, string>;
}

/** Adds the car login to requests. Where the app has a login of its own, its interceptor puts that in their place. */
@Injectable({ providedIn: 'root' })
export class CarHttpClient {
  private readonly http = inject(HttpClient);
  private readonly tokens = inject(TokenStorage);

  get<T>(address: string, options?: CarRequestOptions): Promise<T> {
    return firstValueFrom(this.http.get<T>(address, this.signed(options)));
  }

  post<T>(address: string, body: unknown, options?: CarRequestOptions): Promise<T> {
    return firstValueFrom(this.http.post<T>(address, body, this.signed(options)));
  }

  private signed(options: CarRequestOptions = {}): CarRequestOptions {
    let headers = options.headers instanceof HttpHeaders ? options.headers : new HttpHeaders(options.headers);
    const login = { authstr: this.tokens.getAuthString(), staffid: this.tokens.getLoggedStaff()?.id };
    for (const [name, value] of Object.entries(login)) if (value) headers = headers.set(name, value);
    return { ...options, headers };
  }
}
