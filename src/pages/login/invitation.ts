import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { type Reply } from '@api/http/host-api';
import { CheckLinkService } from '@api/http/rest.services';
import { API } from '@api/rpc/client';
import { type PageStack } from '@app/navigation';
import { type AuthApi, type InvitedPerson } from '@models/staff/auth.api';
import { withMiddleDots } from '@shared/checks';
import { errorText } from '@shared/error-text';
import { storedRecord } from '@shared/stored-key';
import { urlPath } from '@shared/url-path';
import { type SmsCode } from '@widgets/sms-code/sms-code';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { invalidLinkPage } from './pages';

/** The parameters of an invitation link, created by the server. */
export interface InvitationLink {
  linkId: string;
  sign: string;
  timestamp: string;
}

/** Each page of the invitation passes these parameters on to the next one. */
export interface Invitation extends InvitationLink {
  companyId: string;
}

export interface Named {
  id: string;
  name: string;
}

interface Inviter {
  inviter: Named;
  company: Named;
}

type Newcomer = Omit<Parameters<AuthApi['invitedNewStaffRegister']>[0], 'msgTicket' | 'companyId'>;
type AccountHolder = Omit<Parameters<AuthApi['joinAnCompany']>[0], 'msgTicket' | 'companyId'>;

/** With these calls, an invited person joins a company. An invalid link leads to `invalidLinkPage`. */
@Injectable({ providedIn: 'root' })
export class Invitations {
  private readonly links = inject(CheckLinkService);
  private readonly msgbox = inject(MsgboxService);

  /** Undefined if the link is invalid. */
  async findInviter({ linkId, sign, timestamp }: InvitationLink): Promise<Inviter | undefined> {
    const path = urlPath`/CheckLink/checkInvitedLink`;
    const { code, data } = await this.links.checkLink<Reply<Inviter>>(path, { linkId, sign, timestamp });
    // A server error doesn't mean that the link is invalid.
    if (code === ERR.SYSTEM_ERROR.code) throw ERR.SYSTEM_ERROR();
    return data && code !== 500 ? data : undefined;
  }

  /** The pages after the first one call this, because the link may have been stopped in the meantime. */
  async recheck({ companyId, linkId, sign, timestamp }: Invitation, stack: PageStack): Promise<void> {
    try {
      const invitation = await API.module('auth').checkInvitedLink({ linkId, sign, timestamp });
      if (!invitation) this.refuse('激活链接已经失效', stack);
      else if (invitation.company.id !== companyId) this.refuse('无效链接', stack);
    } catch (error) {
      // If the link couldn't be checked, the user can continue. The next request checks the link again.
      if (isRejection(error)) this.refuse(errorText(error), stack);
    }
  }

  /** Stores the person's data for the page on which they join. */
  async proveMobile(mobile: string, msgCode: string, code: SmsCode): Promise<InvitedPerson> {
    const check = (msgTicket = '') => API.module('auth').inviteStaffone({ mobile, msgCode, msgTicket });
    const person = await code.prove(mobile, msgCode, check);
    if (!person) throw ERR.CODE_ERROR();
    invitedPerson.set(person);
    return person;
  }

  async register(person: Newcomer, { companyId }: Invitation, msgTicket = ''): Promise<void> {
    const name = withMiddleDots(person.name);
    await API.module('auth').invitedNewStaffRegister({ ...person, name, msgTicket, companyId });
  }

  async join(person: AccountHolder, { companyId }: Invitation, msgTicket = ''): Promise<void> {
    const answer = await API.module('auth').joinAnCompany({ ...person, companyId, msgTicket });
    if (!answer?.inCompany) throw new Error('加入企业失败，请重试');
  }

  refuse(reason: string, stack: PageStack): void {
    this.msgbox.log(reason);
    void stack.push(invalidLinkPage);
  }
}

/** Whether the server has rejected the link. A link that couldn't be checked may still be valid. */
export function isRejection(error: unknown): boolean {
  if (error instanceof HttpErrorResponse) return error.status >= 400 && error.status < 500;
  const code = (error as { code?: number } | undefined)?.code;
  return code !== undefined && !faults.some((fault) => fault.code === code);
}

const faults = [ERR.SYSTEM_ERROR, ERR.INTERNAL_ERROR, ERR.SERVER_UNAVAILABLE, ERR.REQUEST_TIMED_OUT];

/** The invited person who has confirmed a mobile number. */
export const invitedPerson = storedRecord<InvitedPerson>('VNITED', 'device');
