import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type UrlPath } from '@shared/url-path';
import { firstValueFrom } from 'rxjs';
import { ConfigService } from '../config.service';
import { HttpConfigService } from './http-config.service';

export interface CarReply<Data> {
  /** The body's own, or 200 where that is absent or 0. */
  code: number | string;
  msg: string;
  /** The whole body, also of a refusal. */
  data: Data;
}

/** The way to the car service. An error status rejects, as `NoopInterceptorService` passes it on. */
@Injectable({ providedIn: 'root' })
export class CFHttpService {
  /** The service's address, worked out anew for every request. */
  api = '';

  private readonly http = inject(HttpClient);
  private readonly config = inject(ConfigService);
  private readonly settings = inject(HttpConfigService);

  $httpGet<Data>(path: UrlPath): Promise<CarReply<Data>> {
    return this.send('GET', path);
  }

  $httpPost<Data>(path: UrlPath, body: object): Promise<CarReply<Data>> {
    return this.send('POST', path, body);
  }

  $httpPut<Data>(path: UrlPath, body: object): Promise<CarReply<Data>> {
    return this.send('PUT', path, body);
  }

  async getBaseData(): Promise<void> {
    const base = await this.config.getBaseData();
    await this.config.getToken();
    if (!base?.api) throw new Error('not config server config at getBaseData()');
    this.api = base.api + this.settings.projectName;
  }

  handleData<Data>(data: Data): CarReply<Data> {
    const own = (data ?? {}) as { code?: number | string; message?: string };
    // The token may be why. If no new one can be had, the next request says so.
    if (own.code) this.getBaseData().catch(() => {});
    return own.code ? { code: own.code, msg: own.message ?? '', data } : { code: 200, msg: '', data };
  }

  private async send<Data>(method: string, path: UrlPath, body?: object): Promise<CarReply<Data>> {
    await this.getBaseData();
    const request = this.http.request<Data>(method, `${this.api}${path}`, { body, headers: this.settings.httpHeader });
    return this.handleData(await firstValueFrom(request));
  }
}
