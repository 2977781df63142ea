import { Injectable, inject } from '@angular/core';
import { API, getSession } from '@api/rpc/client';
import { Address, Navigation, Overlays } from '@app/navigation';
import { loginPage } from '@pages/login/pages';
import { CurrentLogin } from '@shared/current-login';
import { inTime } from '@shared/patience';
import { storedPushId } from './push.service';
// Their keys end with the login also where this run has not opened the form.
import './trip-keys';

/** Ends the login of whoever uses the app, and leads to the login page. */
@Injectable({ providedIn: 'root' })
export class LogoutService {
  private readonly navigation = inject(Navigation);
  private readonly address = inject(Address);
  private readonly overlays = inject(Overlays);
  private readonly login = inject(CurrentLogin);
  /** From the first call until the login page is there. Calls meanwhile mean the same logout. */
  private underWay?: Promise<void>;

  /**
   * Resolves once the way to the login page is under way. Fails, with the user still signed in, when the server
   * can't be told that this phone gets no more pushes.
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
    if (jpushId) await inTime(API.module('auth').destroyJpushId({ jpushId }));

    getSession().travellerIds = [];
    this.login.end();
  }

  /** Whoever signs in next begins at the first page, also when the app was loaded anew meanwhile. */
  async toLogin(): Promise<void> {
    this.overlays.closeAll();
    const loading = this.overlays.loading('加载中...');
    this.address.dropLink();
    if (!(await this.navigation.rootStack.setRoot(loginPage))) console.error('退出登录');
    void API.reload_all_modules();
    void loading.close();
  }
}
