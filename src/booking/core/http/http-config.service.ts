import { HttpHeaders } from '@angular/common/http';
import { DestroyRef, Injectable, inject } from '@angular/core';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { newLoginCheck } from '@shared/work';

export const tokenHeader = 'X-Auth-Token';

/** Stores the user's last token. Requests use it if the host app has no token at the moment. */
@Injectable({ providedIn: 'root' })
export class HttpConfigService {
  private httpHeader?: HttpHeaders;

  constructor() {
    inject(EventBus).subscribe(identityChanged, () => (this.httpHeader = undefined), inject(DestroyRef));
  }

  /** The headers with a new token, or else with the last one. Undefined if there is no token at all. */
  async renew(ask: () => Promise<{ token: string } | null | undefined>): Promise<HttpHeaders | undefined> {
    const checkLogin = newLoginCheck();
    const token = (await ask())?.token;
    checkLogin();
    if (token) this.httpHeader = new HttpHeaders({ [tokenHeader]: token });
    return this.httpHeader;
  }
}
