// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { AccountLineComponent } from '../account-line.component';
import { type PayAccount } from '../client/trade';
import { payAccountsPage } from '../pages';

/** A sheet with the company's accounts. */
@Component({
  selector: 'pay-accounts',
  imports: [AccountLineComponent],
  template: `
    <header>
      <button type="button" class="cf-icon-button" aria-label="关闭" (click)="cancel()">
        <i class="icon-close"></i>
      </button>
      <h2>企业支付方式</h2>
    </header>
    <div class="lines" role="radiogroup" aria-label="企业支付方式">
      @for (account of accounts; track account) {
        <!-- eslint-disable-next-line @angular-eslint/template/elements-content -- the line fills itself -->
        <button
          [pay-account]="account"
          [chosen]="account.type === currentAccount?.type"
          (click)="choseAccount(account)"
        ></button>
      }
    </div>
  `,
  styleUrl: './pay-accounts.page.scss',
})
export class PayAccountsPage {
  /**
   * The page can be opened without parameters, so each read below allows for undefined.
   */
  private readonly params = pageParams(payAccountsPage);
  private readonly modal = inject<ModalRef<PayAccount>>(ModalRef);

  /**
   * Without accounts the sheet shows its header and an empty group.
   */
  protected readonly accounts = this.params?.accounts ?? [];
  /**
   * The template compares only the `type` with that of each line, so the object needn't be one
   * from `accounts`.
   */
  protected currentAccount = this.params?.currentAccount;

  protected choseAccount(account: PayAccount): void {
    // Moves the mark to the tapped line while the sheet is closing.
    this.currentAccount = account;
    // Hands the account to whoever opened the sheet; nothing is stored or paid here.
    void this.modal.close(account);
  }

  protected cancel(): void {
    // Closes without a value even if an account was already marked, so the opener can tell giving
    // up from choosing the same account again.
    void this.modal.close();
  }
}
