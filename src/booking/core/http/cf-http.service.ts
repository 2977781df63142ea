import { HttpClient, type HttpHeaders } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { type UrlPath } from '@shared/url-path';
import { firstValueFrom } from 'rxjs';
import { ConfigService } from '../config.service';
import { HttpConfigService } from './http-config.service';

/** The booking service has two projects: "meringue" keeps seat classes and hotel filters, the other one all the rest. */
type BookingProject = 'meringue' | 'tmc';

export interface BookingReply<Data> {
  /** 200, or the code with which the service refused. */
  code: number;
  msg: string;
  /** The whole body, also of a refusal. */
  data: Data;
}

/** The data of a reply. Throws a refusal, as a record with `code` and `msg` that `errorText` reads. */
export function dataOf<Data>(reply: BookingReply<Data>): Data {
  if (reply.code !== 200) throw reply;
  return reply.data;
}

/**
 * The way to the booking service. Callers write and read keys in camelCase; a null in a body arrives as an empty
 * record, so they leave such keys out or send "". A refusal with a success status resolves, with its code. An error
 * status rejects, as `NoopInterceptorService` passes it on.
 */
@Injectable({ providedIn: 'root' })
export class CFHttpService {
  /** Empty until `getImgBaseUrl` has found it. */
  imgSourceUrl = '';

  private readonly http = inject(HttpClient);
  private readonly config = inject(ConfigService);
  private readonly settings = inject(HttpConfigService);

  /** A query is part of the path. */
  $httpGet<Data>(path: UrlPath, project?: BookingProject): Promise<BookingReply<Data>> {
    return this.send('GET', path, undefined, project);
  }

  $httpPost<Data>(path: UrlPath, body: unknown, project?: BookingProject): Promise<BookingReply<Data>> {
    return this.send('POST', path, body, project);
  }

  $httpPut<Data>(path: UrlPath, body: unknown, project?: BookingProject): Promise<BookingReply<Data>> {
    return this.send('PUT', path, body, project);
  }

  /** The folder of the package's pictures, without a slash at its end. Templates use `<img picture="…">`. */
  async getImgBaseUrl(): Promise<string> {
    await this.getBaseData();
    return (this.imgSourceUrl ||= await this.config.getImgSourceUrl());
  }

  /** Address and headers for one request. They are not kept here: requests to both projects overlap. */
  private async getBaseData(project?: BookingProject): Promise<{ api: string; headers?: HttpHeaders }> {
    const { api } = await this.config.getBaseData();
    const headers = await this.settings.renew(() => this.config.getNewToken());
    return { api: api + (project === 'meringue' ? '/chengfan-meringue' : '/chengfan-tmc'), headers };
  }

  private async send<Data>(method: string, path: UrlPath, body: unknown, project?: BookingProject) {
    const { api, headers } = await this.getBaseData(project);
    return this.handleData(await firstValueFrom(this.http.request<Data>(method, `${api}${path}`, { body, headers })));
  }

  private handleData<Data>(data: Data): BookingReply<Data> {
    const { code, message } = (data ?? {}) as { code?: number; message?: string };
    if (!code) return { code: 200, msg: '', data };
    // The token may be why. If no new one can be had, the next request says so.
    this.getBaseData().catch(() => {});
    return { code, msg: message || '', data };
  }
}
