import { Injectable, inject } from '@angular/core';
import { API, getSession } from '@api/rpc/client';
import { ChengfanTokenService } from '@api/token/token.service';
import { Navigation, Overlays } from '@app/navigation';
import { loginPage } from '@pages/login/pages';
import { EventBus } from '@shared/event-bus';
import { storedLogin, storedStaff } from '@shared/login-keys';
import { loginEnded } from '@shared/login-topics';
import { storedPushId } from './push.service';
import { auditUser, tripHistory, tripKeys } from './trip-keys';

/** Ends the login of whoever uses the app, and leads to the login page. */
@Injectable({ providedIn: 'root' })
export class LogoutService {
  private readonly tokens = inject(ChengfanTokenService);
  private readonly navigation = inject(Navigation);
  private readonly overlays = inject(Overlays);
  private readonly bus = inject(EventBus);

  /**
   * Resolves once the way to the login page is under way. Fails, with the user still signed in, when the server
   * can't be told that this phone gets no more pushes.
   *
   * Services that hold something of the user in memory drop it on the topic `loginEnded`.
   */
  async logout(): Promise<void> {
    const jpushId = storedPushId.get();
    if (jpushId) await API.module('auth').destroyJpushId({ jpushId });

    for (const key of [storedLogin, storedStaff, auditUser, ...tripKeys, tripHistory]) key.remove();
    getSession().travellerIds = [];
    this.tokens.forget();
    this.bus.publish(loginEnded);
    void this.toLogin();
  }

  private async toLogin(): Promise<void> {
    const loading = this.overlays.loading('加载中...');
    if (await this.navigation.rootStack.setRoot(loginPage)) void API.reload_all_modules();
    else console.error('退出登录');
    void loading.close();
  }
}
