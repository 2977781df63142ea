import { HttpClient, HttpHeaders } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';

interface Envelope<T> {
  code?: number | null;
  msg?: string;
  message?: string;
  data?: T;
}

/**
 * The screens' own HTTP client. Unlike that of the pay client it knows no address, so it asks the server that the
 * app came from, and it takes `code` 200 for a success.
 */
@Injectable({ providedIn: 'root' })
export class CFHttpService {
  readonly api: string = '';
  readonly imgSourceUrl = '';
  readonly httpHeader = new HttpHeaders();
  private readonly http = inject(HttpClient);

  /** There is no address to look up. */
  async getBaseData(): Promise<void> {}

  async getImgBaseUrl(): Promise<string> {
    return this.imgSourceUrl;
  }

  /** `onMainServer` leaves the "api." of the address out. */
  $httpPost<T>(path: string, body: object, onMainServer = false): Promise<T> {
    return this.send('POST', path, onMainServer, body);
  }

  $httpGet<T>(path: string, onMainServer = false): Promise<T> {
    return this.send('GET', path, onMainServer);
  }

  $httpPut<T>(path: string, body: object, onMainServer = false): Promise<T> {
    return this.send('PUT', path, onMainServer, body);
  }

  /** A reply without a `code` is the data itself. */
  handleData<T>(reply: Envelope<T> | null): T {
    if (reply?.code == null) return reply as T;
    if (reply.code !== 0 && reply.code !== 200) throw new Error(reply.msg || reply.message);
    return reply.data as T;
  }

  private async send<T>(method: string, path: string, onMainServer: boolean, body?: object): Promise<T> {
    const address = (onMainServer ? this.api.replace('api.', '') : this.api) + path;
    const reply = this.http.request<Envelope<T> | null>(method, address, { body, headers: this.httpHeader });
    return this.handleData(await firstValueFrom(reply));
  }
}
