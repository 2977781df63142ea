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

/** The values of an invitation link, as the server made them. */
export interface InvitationLink {
  linkId: string;
  sign: string;
  timestamp: string;
}

/** What each page of joining hands on to the next. */
export interface Invitation extends InvitationLink {
  companyId: string;
}

export interface Named {
  id: string;
  name: string;
}

/** Who invites, and to which company. */
interface Inviter {
  inviter: Named;
  company: Named;
}

type Newcomer = Omit<Parameters<AuthApi['invitedNewStaffRegister']>[0], 'msgTicket' | 'companyId'>;
type AccountHolder = Omit<Parameters<AuthApi['joinAnCompany']>[0], 'msgTicket' | 'companyId'>;

/** The steps by which an invited person joins. Joining ends when the link does not hold. */
@Injectable({ providedIn: 'root' })
export class Invitations {
  private readonly links = inject(CheckLinkService);
  private readonly msgbox = inject(MsgboxService);

  /** Nothing for a link that does not hold. */
  async whoInvites({ linkId, sign, timestamp }: InvitationLink): Promise<Inviter | undefined> {
    const path = urlPath`/CheckLink/checkInvitedLink`;
    const { code, data } = await this.links.checkLink<Reply<Inviter>>(path, { linkId, sign, timestamp });
    // That says nothing of the link.
    if (code === ERR.SYSTEM_ERROR.code) throw ERR.SYSTEM_ERROR();
    return data && code !== 500 ? data : undefined;
  }

  /** Each page asks when it opens: the link may have been stopped while the user was on their way. */
  async recheck({ companyId, linkId, sign, timestamp }: Invitation, stack: PageStack): Promise<void> {
    try {
      const invitation = await API.module('auth').checkInvitedLink({ linkId, sign, timestamp });
      if (!invitation) this.refuse('激活链接已经失效', stack);
      else if (invitation.company.id !== companyId) this.refuse('无效链接', stack);
    } catch (error) {
      // The server checks the link again with what is sent next.
      if (isVerdict(error)) this.refuse(errorText(error), stack);
    }
  }

  /** Has the SMS code checked, and keeps the person for the page on which they join. */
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

  /** Fails unless the person belongs to the company now. */
  async join(person: AccountHolder, { companyId }: Invitation, msgTicket = ''): Promise<void> {
    const answer = await API.module('auth').joinAnCompany({ ...person, companyId, msgTicket });
    if (!answer?.inCompany) throw new Error('加入企业失败，请重试');
  }

  refuse(reason: string, stack: PageStack): void {
    this.msgbox.log(reason);
    void stack.push(invalidLinkPage);
  }
}

/** Whether the server has judged the link. One that could not be checked may well hold. */
export function isVerdict(error: unknown): boolean {
  if (error instanceof HttpErrorResponse) return error.status >= 400 && error.status < 500;
  const code = (error as { code?: number } | undefined)?.code;
  return code !== undefined && !faults.some((fault) => fault.code === code);
}

const faults = [ERR.SYSTEM_ERROR, ERR.INTERNAL_ERROR, ERR.SERVER_UNAVAILABLE, ERR.REQUEST_TIMED_OUT];

/** Who proved a mobile number, for the page on which they join. */
export const invitedPerson = storedRecord<InvitedPerson>('VNITED', 'device');
