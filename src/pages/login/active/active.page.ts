import { Component, inject } from '@angular/core';
import { ERR, type ERROR_CODE_C } from '@api/errors';
import { API } from '@api/rpc/client';
import { Address, PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { errorText } from '@shared/error-text';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { activePage, loginPage } from '../pages';

/** What a mailed activation link holds. */
export interface ActivationLink {
  accountId: string;
  sign: string;
  timestamp: string;
  email: string;
}

/** An answer that comes at once would only flicker past the user. */
const leastWait = 500;

/** Activates the e-mail address whose link the user has opened. */
@Component({
  selector: 'active-page',
  imports: [IonContent, TitleBarComponent],
  templateUrl: './active.page.html',
  styleUrl: './active.page.scss',
  host: { class: 'cf-column' },
})
export class ActivePage {
  protected readonly link = pageParams(activePage);
  private readonly stack = inject(PageStack);
  private readonly address = inject(Address);
  private readonly msgbox = inject(MsgboxService);

  /** Whose address it is; there once it is activated. */
  account?: { email?: string } | null;
  /** The link has expired, or was used already. */
  invalidLink = false;
  failed = false;

  constructor() {
    void this.activeInit();
  }

  async activeInit(): Promise<void> {
    const { accountId, sign, timestamp } = this.link;
    this.failed = false;
    await new Promise((resolve) => setTimeout(resolve, leastWait));
    try {
      this.account = await API.module('auth').activeByEmail({ accountId, sign, timestamp });
      this.failed = !this.account;
    } catch (error) {
      const { code, msg } = error as ERROR_CODE_C;
      const expired = ERR.ACTIVE_URL_INVALID;
      this.invalidLink = code === expired.code && msg === expired.msg;
      this.failed = !this.invalidLink;
      if (this.failed) this.msgbox.log(errorText(error));
    }
  }

  async reSendActiveLink(): Promise<void> {
    const { accountId, sign, timestamp } = this.link;
    try {
      const sent = await API.module('auth').reSendActiveLink({ accountId, sign, timestamp, version: 2 });
      if (sent) this.msgbox.log('发送成功');
    } catch (error) {
      this.msgbox.log(errorText(error));
    }
  }

  goLogin(): void {
    this.address.dropLink();
    void this.stack.push(loginPage);
  }
}
