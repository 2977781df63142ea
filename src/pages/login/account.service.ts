/*
 * Passes what users enter on the login, registration, activation and password pages to the
 * server's auth module, and reduces the answers to what those pages need. The service keeps no
 * state of its own: the ticket for an SMS code stays in the SmsCode that the caller passes in. To
 * reset a password, call getResetPermission first and hand its result to resetPassword.
 */
import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { type LoginResponse, type ResetPermission, type SignedLink } from '@models/staff/auth.api';
import { withMiddleDots } from '@shared/checks';
import { TrimService } from '@shared/trim.service';
import { type SmsCode } from '@widgets/sms-code/sms-code';

/** Server calls for users who aren't logged in yet. If a call is refused, the error has the server's text. */
@Injectable({ providedIn: 'root' })
export class AccountService {
  private readonly trim = inject(TrimService);

  login(userName: string, password: string): Promise<LoginResponse> {
    return API.module('auth').login({ account: this.trim.clear(userName), pwd: this.trim.clear(password) });
  }

  async registerCompany(form: { userName: string }, code: SmsCode): Promise<void> {
    const userName = withMiddleDots(form.userName);
    // The parameter type asks only for userName, but the spread sends every field of the caller's
    // form. The converted userName comes after the spread, so it replaces the one in the form.
    await API.module('auth').registerCompany({ ...form, userName, msgTicket: code.ticket ?? '' });
  }

  /** Returns the account whose email address is now active. */
  activate({ accountId, sign, timestamp }: SignedLink): Promise<{ email: string } | null> {
    return API.module('auth').activeByEmail({ accountId, sign, timestamp });
  }

  async renewActivationLink({ accountId, sign, timestamp }: SignedLink): Promise<boolean> {
    // The signed link identifies the account, so no email address is needed here.
    // sendActivationLink calls the same server method with an address instead.
    return !!(await API.module('auth').reSendActiveLink({ accountId, sign, timestamp, version: 2 }));
  }

  async sendActivationLink(email: string): Promise<boolean> {
    return !!(await API.module('auth').reSendActiveLink({ email }));
  }

  /** Undefined if the SMS code is wrong. */
  async getResetPermission(mobile: string, msgCode: string, code: SmsCode): Promise<ResetPermission | undefined> {
    // The ticket is a parameter so that prove can supply it. Without one, an empty string is sent.
    const check = (msgTicket = '') => API.module('auth').validateMsgCheckCode({ msgCode, msgTicket, mobile });
    const proof = await code.prove(mobile, msgCode, check);
    // The proof's expireAt travels on as timestamp, the name under which resetPassword sends it
    // back.
    return proof ? { accountId: proof.accountId, sign: proof.sign, timestamp: proof.expireAt } : undefined;
  }

  async resetPassword(permission: ResetPermission, pwd: string): Promise<void> {
    await API.module('auth').resetPwdByMobile({ ...permission, pwd });
  }
}
