import { Injectable, inject } from '@angular/core';
import { EventBus } from '@shared/event-bus';
import { storedLogin } from '@shared/login-keys';
import { loginFailed } from '@shared/login-topics';

/** Keeps a lost login from opening the login page again and again. */
@Injectable({ providedIn: 'root' })
export class LoginPrompt {
  /** Whether the next lost login opens the login page. A login sets it again. */
  isFirst = true;
  private readonly bus = inject(EventBus);
  private wanted?: { link?: string; by?: string | false };

  /**
   * The last link or notice that came while nobody was signed in to see its page. The next login leads there, but
   * nobody else to what somebody with a first password had wanted.
   */
  get link(): string | undefined {
    const { link, by } = this.wanted ?? {};
    return !by || by === storedLogin.get()?.accountId ? link : undefined;
  }

  set link(link: string | undefined) {
    const login = storedLogin.get();
    this.wanted = { link, by: login?.is_need_change_pwd && login.accountId };
  }

  /** For who has just asked for something that needs a login: the login page opens each time. */
  open(): void {
    this.isFirst = true;
    this.bus.publish(loginFailed);
  }
}
