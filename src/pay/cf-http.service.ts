// Nothing in the app uses this yet.
import { Injectable } from '@angular/core';
import { PackageClient, type PackageReply } from '@shared/package-client';
import { type BaseData } from '@shared/server-client';

interface Envelope<Data> {
  code?: number | null;
  msg?: string;
  message?: string;
  data: Data;
}

/** Sends requests to the web server from which the app was loaded. */
@Injectable({ providedIn: 'root' })
export class CFHttpService extends PackageClient {
  async getBaseData(): Promise<BaseData> {
    return { api: '' };
  }

  /** `code` 0 and 200 mean success. A reply without a code is the data itself. */
  override handleData<Data>(reply: Data): PackageReply<Data> {
    const { code, msg, message, data } = (reply ?? {}) as Partial<Envelope<Data>>;
    if (code == null) return { code: 200, msg: '', data: reply };
    return { code: code || 200, msg: msg || message || '', data: data as Data };
  }
}
