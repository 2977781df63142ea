/*
 * Draws one account as a radio button with an icon, a name and a note. Whether the account is
 * personal selects the icon table, and the icon found there tells whether the line stands for the
 * user's coins. The line keeps no selection of its own: the parent passes in `chosen` and listens
 * for clicks on the button.
 */
import { Component, computed, input } from '@angular/core';
import { toYuan } from '@shared/money';
import { EPaymentMethod, EPaymentMethodText } from './client/payment-method';
import { type PayAccount } from './client/trade';

type Icons = Partial<Record<EPaymentMethod, string>>;

const companyIcons: Icons = {
  [EPaymentMethod.CREDIT_ACCOUNT]: 'credit-account',
  [EPaymentMethod.CORP_FINANCE]: 'budget-management',
  [EPaymentMethod.CORP_CFCOIN]: 'welfare-management',
};

/**
 * `CORP_CFCOIN` is in both tables, with a different icon in each. A type without an entry leaves
 * the tile empty.
 */
const personalIcons: Icons = {
  [EPaymentMethod.CORP_CFCOIN]: 'coin',
  [EPaymentMethod.ALIPAY]: 'alipay',
  [EPaymentMethod.WECHAT]: 'wechat',
};

@Component({
  selector: 'button[pay-account]',
  template: `
    <span class="tile" [attr.data-icon]="icon()">
      @if (icon(); as icon) {
        <i [class]="'icon-' + icon"></i>
      }
    </span>
    <span class="main">
      {{ isOwnCoins() ? '帆币' : account().name }}
      @if (note(); as note) {
        <small class="cf-yuan">{{ note }}</small>
      }
    </span>
    <i class="mark" [class]="chosen() ? 'icon-check-mark-block' : 'icon-radio'"></i>
  `,
  styleUrl: './account-line.component.scss',
  host: { type: 'button', role: 'radio', class: 'cf-row', '[attr.aria-checked]': 'chosen()' },
})
export class AccountLineComponent {
  readonly account = input.required<PayAccount>({ alias: 'pay-account' });
  readonly chosen = input.required<boolean>();
  /** Whether the account belongs to the user, not to the company. */
  readonly personal = input(false);
  /** The balance of the user's coins, in fen. */
  readonly coins = input<number>();

  protected readonly icon = computed(() => (this.personal() ? personalIcons : companyIcons)[this.account().type]);
  /**
   * This relies on "coin" occurring only in `personalIcons`. Giving a company account that icon
   * would rename its line too.
   */
  protected readonly isOwnCoins = computed(() => this.icon() === 'coin');
  protected readonly note = computed(() => {
    if (!this.personal()) return EPaymentMethodText[this.account().type];
    const coins = this.coins();
    // Only an unknown balance becomes a dash; a balance of 0 is shown as an amount. Other personal
    // accounts get no note.
    return this.isOwnCoins() ? `可用余额 ￥${coins === undefined ? '–' : toYuan(coins)}` : undefined;
  });
}
