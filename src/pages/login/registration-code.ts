import { API } from '@api/rpc/client';
import { SmsCode } from '@widgets/sms-code/sms-code';

/** Advice for a user who gets no answer to the registration of a company. */
export const noAnswerAdvice = '请先登录。如果登录不了，请重新注册。';

/** The server first checks whether the mobile number can be used to register a company. */
export class RegistrationCode extends SmsCode {
  override async sendTo(mobile: string): Promise<void> {
    await API.module('auth').checkEmailAndMobile({ mobile });
    await super.sendTo(mobile);
  }
}
