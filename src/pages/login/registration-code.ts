import { API } from '@api/rpc/client';
import { SmsCode } from '@widgets/sms-code/sms-code';

/** For who has heard nothing of the company's registration. */
export const lostRegistration = '请先登录。如果登录不了，请重新注册。';

/** The SMS code of a company's registration. The server first says whether the number may register one. */
export class RegistrationCode extends SmsCode {
  override async sendTo(mobile: string): Promise<void> {
    await API.module('auth').checkEmailAndMobile({ mobile });
    await super.sendTo(mobile);
  }
}
