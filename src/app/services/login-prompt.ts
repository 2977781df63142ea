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
   * The path of a page that a link or notification couldn't open without a login. The page opens after the next login.
   * If a signed-in user had to set a new password first, the page opens only for this user.
   */
  get link(): string | undefined {
    const { link, by } = this.wanted ?? {};
    return !by || by === storedLogin.get()?.accountId ? link : undefined;
  }

  set link(link: string | undefined) {
    const login = storedLogin.get();
    this.wanted = { link, by: login?.is_need_change_pwd && login.accountId };
  }

  /** For an action that needs a login: opens the login page even if the user has closed it before. */
  open(): void {
    this.isFirst = true;
    this.bus.publish(loginFailed);
  }
}
