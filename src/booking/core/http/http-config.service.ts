import { HttpHeaders } from '@angular/common/http';
import { DestroyRef, Injectable, inject } from '@angular/core';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';

export const tokenHeader = 'X-Auth-Token';

/** Keeps the last token, for requests for which the host has none, and only while the same person uses the app. */
@Injectable({ providedIn: 'root' })
export class HttpConfigService {
  private user: { httpHeader?: HttpHeaders } = {};

  constructor() {
    inject(EventBus).subscribe(identityChanged, () => (this.user = {}), inject(DestroyRef));
  }

  /** The headers for a request: those of a new token, else of the last one, else none. */
  async renew(ask: () => Promise<{ token: string } | null | undefined>): Promise<HttpHeaders | undefined> {
    const { user } = this;
    const token = (await ask())?.token;
    // The request was the former person's: it goes out neither with their token nor in the name of the next one.
    if (user !== this.user) throw new Error('登录状态已改变，请重试');
    if (token) user.httpHeader = new HttpHeaders({ [tokenHeader]: token });
    return user.httpHeader;
  }
}
