/*
 * Activates an account as soon as the page is created, using the signed parameters of the link. An
 * attempt has one of three outcomes: account is set, invalidLink is true, or failed is true. From
 * here the user can have a new activation link sent, for which the parameters of the old link are
 * enough, or go on to the login page.
 */
import { Component, inject } from '@angular/core';
import { ERR, type ERROR_CODE_C } from '@api/errors';
import { Address, PageStack, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { errorText } from '@shared/error-text';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { AccountService } from '../account.service';
import { activePage, loginPage } from '../pages';

export interface ActivationLink {
  accountId: string;
  sign: string;
  timestamp: string;
  email: string;
}

/** Milliseconds before the request. Without this pause, the loading message would only flash. */
const leastWait = 500;

/** Opened by the link in the activation email. */
@Component({
  selector: 'active-page',
  imports: [IonContent, TitleBarComponent],
  templateUrl: './active.page.html',
  styles: '.email { margin-top: var(--cf-gap); overflow-wrap: anywhere }',
})
export class ActivePage {
  protected readonly link = pageParams(activePage);
  private readonly stack = inject(PageStack);
  private readonly address = inject(Address);
  private readonly accounts = inject(AccountService);
  private readonly msgbox = inject(MsgboxService);
  private readonly sending = new Tap({ keepsPageUsable: true });

  /** Undefined or null until the address is active. */
  account?: { email?: string } | null;
  /** Whether the link has expired or was already used. */
  invalidLink = false;
  /**
   * Whether the activation failed for a reason other than an invalid link. An empty answer from
   * the server counts as well, but shows no message.
   */
  failed = false;

  constructor() {
    void this.activeInit();
  }

  async activeInit(): Promise<void> {
    // Clears the result of an earlier attempt, so this method can be called again.
    this.failed = false;
    await new Promise((resolve) => setTimeout(resolve, leastWait));
    try {
      this.account = await this.accounts.activate(this.link);
      this.failed = !this.account;
    } catch (error) {
      const { code, msg } = error as ERROR_CODE_C;
      const expired = ERR.ACTIVE_URL_INVALID;
      // Both code and message must match. An error with the same code but another message counts
      // as a failure, not as an invalid link.
      this.invalidLink = code === expired.code && msg === expired.msg;
      this.failed = !this.invalidLink;
      if (this.failed) this.msgbox.log(errorText(error));
    }
  }

  async reSendActiveLink(): Promise<void> {
    await this.sending.run(async () => {
      // The message depends on the answer: a call that returns without an error but with an empty
      // answer isn't reported as sent.
      if (await this.accounts.renewActivationLink(this.link)) this.msgbox.log('发送成功');
    });
  }

  goLogin(): void {
    this.address.dropLink();
    void this.stack.push(loginPage);
  }
}
