import { API } from '@api/rpc/client';
import { SmsCode } from '@widgets/sms-code/sms-code';

/** The SMS code of a company's registration. The server first says whether the number may register one. */
export class RegistrationCode extends SmsCode {
  override async sendTo(mobile: string): Promise<void> {
    await API.module('auth').checkEmailAndMobile({ mobile });
    await super.sendTo(mobile);
  }
}
