import { Injectable, inject } from '@angular/core';
import { API, getSession } from '@api/rpc/client';
import { Address, Navigation, Overlays } from '@app/navigation';
import { loginPage } from '@pages/login/pages';
import { CurrentLogin } from '@shared/current-login';
import { withTimeout } from '@shared/timeouts';
import { storedPushId } from './push.service';
// Older versions of the app stored the keys of the trip application form without adding them to the list in
// `stored-key.ts`. A logout only removes such keys if their file is loaded.
import './trip-keys';

@Injectable({ providedIn: 'root' })
export class LogoutService {
  private readonly navigation = inject(Navigation);
  private readonly address = inject(Address);
  private readonly overlays = inject(Overlays);
  private readonly login = inject(CurrentLogin);
  /** Further calls of `logout` return this promise until the login page is open. */
  private underWay?: Promise<void>;

  /**
   * Rejects if the server can't be told to stop sending push notifications to this phone. The user then stays signed
   * in.
   */
  logout(): Promise<void> {
    if (this.underWay) return this.underWay;
    const ended = (this.underWay = this.endLogin());
    void ended
      .then(
        () => this.toLogin(),
        () => {},
      )
      .finally(() => (this.underWay = undefined));
    return ended;
  }

  private async endLogin(): Promise<void> {
    const jpushId = storedPushId.get();
    if (jpushId) await withTimeout(API.module('auth').destroyJpushId({ jpushId }));

    getSession().travellerIds = [];
    this.login.end();
  }

  /**
   * Replaces all pages and removes the link from the address, so that the next user never sees a page of the former
   * one, even after a reload.
   */
  async toLogin(): Promise<void> {
    this.overlays.closeAll();
    const loading = this.overlays.loading('加载中...');
    this.address.dropLink();
    if (!(await this.navigation.rootStack.setRoot(loginPage))) console.error('退出登录');
    void API.reload_all_modules();
    void loading.close();
  }
}
