import { Component, inject } from '@angular/core';
import { getSession } from '@api/rpc/client';
import { modulesReady } from '@api/rpc/client';
import { Overlays, PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { errorText } from '@shared/error-text';
import { withTimeout } from '@shared/timeouts';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { Invitations, type Named, isRejection } from '../invitation';
import { NightSeaComponent } from '../night-sea.component';
import { invitedStaffOnePage, invitedStaffTwoPage } from '../pages';

/** The page that an invitation link opens. */
@Component({
  selector: 'invited-staff-one-page',
  imports: [IonContent, NightSeaComponent],
  templateUrl: './invited-staff-one.page.html',
  styleUrls: ['../night.scss', './invited-staff-one.page.scss'],
})
export class InvitedStaffOnePage {
  private readonly link = pageParams(invitedStaffOnePage);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly invitations = inject(Invitations);
  private readonly msgbox = inject(MsgboxService);

  inviter?: Named;
  /** Undefined until the server has confirmed that the link is valid. */
  company?: Named;
  /** Whether the link couldn't be checked. */
  protected hasFailed = false;

  constructor() {
    void this.checkLink();
  }

  goRegister(): void {
    if (this.company) void this.stack.push(invitedStaffTwoPage, { ...this.link, companyId: this.company.id });
  }

  protected async checkLink(): Promise<void> {
    this.hasFailed = false;
    try {
      const data = await withTimeout(this.invitations.findInviter(this.link));
      if (!data) return this.invitations.refuse('激活链接已经失效', this.stack);
      this.inviter = data.inviter;
      this.company = data.company;
    } catch (error) {
      this.hasFailed = !isRejection(error);
      if (this.hasFailed) return this.msgbox.log(errorText(error));
      return this.invitations.refuse(errorText(error), this.stack);
    }
    // The session has no user until this module is loaded.
    await modulesReady('auth');
    if (getSession().accountId === this.inviter.id) this.adviseSharing();
  }

  /** Tells users who open their own invitation how to share it. */
  private adviseSharing(): void {
    this.overlays.alert({ title: '提示', message: '请使用浏览器分享功能\n将页面分享给好友' });
  }
}
