import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { is_wechat } from '@app/platform/clients';
import { EventBus } from '@shared/event-bus';
import { storedLogin, storedStaff } from '@shared/login-keys';
import { identityChanged } from '@shared/login-topics';

@Injectable({ providedIn: 'root' })
export class FirstPasswordService {
  private readonly bus = inject(EventBus);

  /** Ends the login that was made with the first password. */
  async endLogin(): Promise<void> {
    // Otherwise WeChat would sign the user in by itself.
    if (is_wechat) await API.module('auth').destroyWechatOpenId({});
    storedLogin.remove();
    storedStaff.remove();
    this.bus.publish(identityChanged);
    void API.reload_all_modules();
  }
}
