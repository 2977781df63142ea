import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { developersPayAddress } from '@shared/pay-address';
import { firstValueFrom } from 'rxjs';
import { ConfigService } from './config.service';

/** A success has `code` 200 and `data`. A failure has the service's own code, which can be 200 too, and no `data`. */
export interface PayReply<T> {
  code: number | string;
  msg: string;
  data?: T;
  detailMessage?: string;
}

interface Failure {
  code?: number | string | null;
  message?: string;
  detailMessage?: string;
}

/** Sends requests to the pay service. The app's interceptors add the login and see to the case of the keys. */
@Injectable({ providedIn: 'root' })
export class CfHttpService {
  private readonly http = inject(HttpClient);
  private readonly config = inject(ConfigService);

  /** The service's address, worked out anew for every request. */
  async getBaseData(): Promise<string> {
    const api = developersPayAddress() ?? (await this.config.getBaseData())?.api;
    if (!api) throw new Error('not config server config at getBaseData()');
    return api;
  }

  $httpPost<T>(path: string, body: object): Promise<PayReply<T>> {
    return this.send('POST', path, body);
  }

  $httpGet<T>(path: string): Promise<PayReply<T>> {
    return this.send('GET', path);
  }

  $httpPut<T>(path: string, body: object): Promise<PayReply<T>> {
    return this.send('PUT', path, body);
  }

  /** The service answers a success with the bare record: any `code` but 0 is a failure. */
  handleData<T>(reply: T | null): PayReply<T> {
    const { code, message, detailMessage } = (reply ?? {}) as Failure;
    return code ? { code, msg: message ?? '', detailMessage } : { code: 200, msg: '', data: reply ?? undefined };
  }

  /** The client has no pictures. */
  async getImgBaseUrl(): Promise<string> {
    await this.getBaseData();
    return '';
  }

  private async send<T>(method: string, path: string, body?: object): Promise<PayReply<T>> {
    const address = (await this.getBaseData()) + path;
    return this.handleData(await firstValueFrom(this.http.request<T | null>(method, address, { body })));
  }
}
