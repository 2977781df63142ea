import { Injectable, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { API, isLoginAccepted } from '@api/rpc/client';
import { pathTo } from '@app/navigation';
import { CurrentLogin } from '@shared/current-login';
import { lastLoginUser, storedLogin } from '@shared/login-keys';
import { withTimeout } from '@shared/timeouts';
import { deepLinks } from '../deep-links';
import { OpenedFor } from '../opened-for';
import { AutomaticLogins, type NamedUser } from './automatic-logins';

/**
 * Finds out, before any page opens, whether the stored login belongs to the user for whom a messaging client, a travel
 * agent or the office portal has opened the app.
 */
@Injectable({ providedIn: 'root' })
export class ClientUser {
  private readonly connection = inject(ApiInitService);
  private readonly login = inject(CurrentLogin);
  private readonly openedFor = inject(OpenedFor);
  private readonly automatic = inject(AutomaticLogins);
  /** True once `find()` has nothing left to do, for example because the user wants to type a login. */
  private isKnown = false;

  /**
   * Ends the stored login if the app was opened for another user, whom the login page then signs in. Rejects if the URL
   * or DingTalk names a user whom no server knows. After a second call, the answer to the first one still counts,
   * because most codes in the URL work only once.
   */
  async find(): Promise<void> {
    await API.connect();
    if (this.isKnown) return;
    if (!isLoginAccepted()) return this.typeLogin();
    const named = await this.ask();
    if (this.isKnown) return;
    const accountId = storedLogin.get()?.accountId;
    const path = named?.target && pathTo(deepLinks, named.target.component, named.target.params);
    if (path) history.replaceState(history.state, '', `#${path}`);
    if (accountId && (!named || named.login.accountId === accountId)) {
      this.isKnown = true;
      this.openedFor.settle(accountId, !!named);
      this.openedFor.isInDoubt = false;
      return;
    }
    this.automatic.named = named?.login;
    lastLoginUser.remove();
    this.end(() => this.login.endForOtherUser());
  }

  /** The stored data stays, because the user who types a login may be the former one. */
  typeLogin(): void {
    this.end(() => this.login.lose());
  }

  /**
   * The user whom the URL or the office portal's cookie names. Undefined if the servers refuse the cookie: the stored
   * login then stays.
   */
  private async ask(): Promise<NamedUser | undefined> {
    if (this.openedFor.isByAddress) return this.automatic.ask();
    return withTimeout(this.automatic.ask()).catch((error) => void console.error(error));
  }

  /**
   * The callback `login` removes the stored login. The connection ends, too, because the next login needs a new one.
   */
  private end(login: () => void): void {
    this.isKnown = true;
    login();
    this.connection.hasAccepted = false;
    API.end();
    this.openedFor.isInDoubt = false;
  }
}
