import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { RegisterBookingService } from '@app/packages/register-booking.service';
import { is_wechat } from '@app/platform/clients';
import { storedLogin, storedStaff } from '@shared/login-keys';

@Injectable({ providedIn: 'root' })
export class FirstPasswordService {
  private readonly booking = inject(RegisterBookingService);

  /** Ends the login that was made with the first password. */
  async endLogin(): Promise<void> {
    // Otherwise WeChat would sign the user in by itself.
    if (is_wechat) await API.module('auth').destroyWechatOpenId({});
    storedLogin.remove();
    storedStaff.remove();
    this.booking.clearToken();
    void API.reload_all_modules();
  }
}
