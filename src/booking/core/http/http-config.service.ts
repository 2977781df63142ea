import { HttpHeaders } from '@angular/common/http';
import { DestroyRef, Injectable, inject } from '@angular/core';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { newLoginCheck } from '@shared/work';

export const tokenHeader = 'X-Auth-Token';

/** Keeps the user's last token, for requests for which the host has none. */
@Injectable({ providedIn: 'root' })
export class HttpConfigService {
  private httpHeader?: HttpHeaders;

  constructor() {
    inject(EventBus).subscribe(identityChanged, () => (this.httpHeader = undefined), inject(DestroyRef));
  }

  /** The headers for a request: those of a new token, else of the last one, else none. */
  async renew(ask: () => Promise<{ token: string } | null | undefined>): Promise<HttpHeaders | undefined> {
    const checkLogin = newLoginCheck();
    const token = (await ask())?.token;
    checkLogin();
    if (token) this.httpHeader = new HttpHeaders({ [tokenHeader]: token });
    return this.httpHeader;
  }
}
