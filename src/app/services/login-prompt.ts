import { Injectable, inject } from '@angular/core';
import { EventBus } from '@shared/event-bus';
import { storedLogin } from '@shared/login-keys';
import { loginFailed } from '@shared/login-topics';

/** Keeps the login page from opening again and again after a lost login. */
@Injectable({ providedIn: 'root' })
export class LoginPrompt {
  /** Whether the login page opens when the login is lost. True after each login, false once the page has opened. */
  isFirst = true;
  private readonly bus = inject(EventBus);
  private wanted?: { link?: string; by?: string | false };

  /**
   * The path of the last link or notification whose page had to wait for a login or a new password. The next login
   * opens this page. After a wait for a new password, only a login of the same user counts.
   */
  get link(): string | undefined {
    const { link, by } = this.wanted ?? {};
    return !by || by === storedLogin.get()?.accountId ? link : undefined;
  }

  set link(link: string | undefined) {
    const login = storedLogin.get();
    this.wanted = { link, by: login?.is_need_change_pwd && login.accountId };
  }

  /** Opens the login page again, because the user has just asked for something that needs a login. */
  open(): void {
    this.isFirst = true;
    this.bus.publish(loginFailed);
  }
}
