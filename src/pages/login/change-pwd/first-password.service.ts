import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { is_wechat } from '@app/platform/clients';
import { CurrentLogin } from '@shared/current-login';
import { storedLogin } from '@shared/login-keys';

@Injectable({ providedIn: 'root' })
export class FirstPasswordService {
  private readonly login = inject(CurrentLogin);

  /** Disconnects the user's WeChat account. Otherwise WeChat would log the user in automatically. */
  async leaveWechat(): Promise<void> {
    if (is_wechat) await API.module('auth').destroyWechatOpenId({});
  }

  /** Does nothing if the user has already logged in with a new password. */
  endLogin(): void {
    if (!storedLogin.get()?.is_need_change_pwd) return;
    this.login.end();
    void API.reload_all_modules();
  }
}
