import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { is_wechat } from '@app/platform/clients';
import { CurrentLogin } from '@shared/current-login';
import { storedLogin } from '@shared/login-keys';

@Injectable({ providedIn: 'root' })
export class FirstPasswordService {
  private readonly login = inject(CurrentLogin);

  /** Unbinds WeChat, which would otherwise sign the user in by itself. */
  async leaveWechat(): Promise<void> {
    if (is_wechat) await API.module('auth').destroyWechatOpenId({});
  }

  /** Ends the login that was made with the first password, unless another one has taken its place. */
  endLogin(): void {
    if (!storedLogin.get()?.is_need_change_pwd) return;
    this.login.end();
    void API.reload_all_modules();
  }
}
