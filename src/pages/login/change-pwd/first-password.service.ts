import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { is_wechat } from '@app/platform/clients';
import { CurrentLogin } from '@shared/current-login';

@Injectable({ providedIn: 'root' })
export class FirstPasswordService {
  private readonly login = inject(CurrentLogin);

  /** Ends the login that was made with the first password. */
  async endLogin(): Promise<void> {
    // Otherwise WeChat would sign the user in by itself.
    if (is_wechat) await API.module('auth').destroyWechatOpenId({});
    this.login.end();
    void API.reload_all_modules();
  }
}
