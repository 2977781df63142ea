import { Injectable, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { API, isLoginAccepted } from '@api/rpc/client';
import { pathTo } from '@app/navigation';
import { CurrentLogin } from '@shared/current-login';
import { lastLoginUser, storedLogin } from '@shared/login-keys';
import { inTime } from '@shared/patience';
import { deepLinks } from '../deep-links';
import { OpenedFor } from '../opened-for';
import { AutomaticLogins, type NamedUser } from './automatic-logins';

/** Finds out whether the stored login is that of the person whom the app was opened for, before any page opens. */
@Injectable({ providedIn: 'root' })
export class ClientUser {
  private readonly connection = inject(ApiInitService);
  private readonly login = inject(CurrentLogin);
  private readonly openedFor = inject(OpenedFor);
  private readonly automatic = inject(AutomaticLogins);
  /** The first answer counts, or what the user does. */
  private isKnown = false;

  /**
   * Ends the doubt: the stored login is that of the user, or is over, and the login page signs in whoever is named.
   * Fails when nobody can be found out. An earlier try may still succeed, as most codes work only once.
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
    this.end(() => this.login.giveWay());
  }

  /** The user will type who they are. It may still be the owner of the login, who then finds what they were at. */
  typeLogin(): void {
    this.end(() => this.login.lose());
  }

  /** Nothing when it makes no difference: a cookie of the office that this app doesn't take names nobody. */
  private async ask(): Promise<NamedUser | undefined> {
    if (this.openedFor.isByAddress) return this.automatic.ask();
    return inTime(this.automatic.ask()).catch((error) => void console.error(error));
  }

  /** With the login goes the connection that it has signed. The next login is asked for on a new one. */
  private end(login: () => void): void {
    this.isKnown = true;
    login();
    this.connection.hasAccepted = false;
    API.end();
    this.openedFor.isInDoubt = false;
  }
}
