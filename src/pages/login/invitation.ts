import { Injectable, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { type PageStack } from '@app/navigation';
import { type InvitedPerson } from '@models/staff/auth.api';
import { errorText } from '@shared/error-text';
import { storedRecord } from '@shared/stored-key';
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

/** Ends joining when the link does not hold. */
@Injectable({ providedIn: 'root' })
export class Invitations {
  private readonly msgbox = inject(MsgboxService);

  /** Each page asks when it opens: the link may have been stopped while the user was on their way. */
  async recheck({ companyId, linkId, sign, timestamp }: Invitation, stack: PageStack): Promise<void> {
    try {
      const invitation = await API.module('auth').checkInvitedLink({ linkId, sign, timestamp });
      if (!invitation) this.refuse('激活链接已经失效', stack);
      else if (invitation.company.id !== companyId) this.refuse('无效链接', stack);
    } catch (error) {
      this.refuse(errorText(error), stack);
    }
  }

  refuse(reason: string, stack: PageStack): void {
    this.msgbox.log(reason);
    void stack.push(invalidLinkPage);
  }
}

/** Who proved a mobile number, for the page on which they join. */
export const invitedPerson = storedRecord<InvitedPerson>('VNITED');
