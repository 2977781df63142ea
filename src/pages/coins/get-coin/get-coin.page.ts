// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { type PageHooks, PagePlace, Tap } from '@app/navigation';
import { CoinService } from '@app/services/coin.service';
import { IonContent } from '@ionic/angular/ion-content';
import { type Staff } from '@models/staff/staff';
import { multiplyMoney } from '@shared/money';
import { PageDialogDirective } from '@ui/page-dialog.directive';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { currentStaff } from '../current-staff';
import { coinAccountListPage } from '../pages';
import { pointsFor } from './points-for';

/** Converts the user's trip points to coins from the company's account. The server checks the balances. */
@Component({
  imports: [FormsModule, IonContent, MoneyPipe, PageDialogDirective, TitleBarComponent],
  templateUrl: './get-coin.page.html',
  styleUrl: './get-coin.page.scss',
})
export class GetCoinPage implements PageHooks {
  private readonly place = inject(PagePlace);
  private readonly coins = inject(CoinService);
  private readonly msgbox = inject(MsgboxService);

  protected readonly converting = new Tap({
    outcome: { at: '帆币记录', open: () => this.place.giveWayTo(coinAccountListPage) },
  });
  private staff!: Staff;
  /** How many coins the user gets for all their points. */
  protected convertible = 0;
  protected isEnough = true;
  protected exchangeNum = '';
  protected isShowInstruction = false;

  async pageCanEnter(): Promise<boolean> {
    const staff = await currentStaff();
    const companyCoinAccount = await this.coins.getCoinAccountByCompanyId(staff.companyId);
    this.staff = staff;
    this.convertible = multiplyMoney(staff.balancePoints, this.rate);
    this.isEnough = (companyCoinAccount?.balance ?? 0) > this.convertible;
    return true;
  }

  async exchange(): Promise<void> {
    const cost = pointsFor(this.exchangeNum, this.rate);
    if ('wrong' in cost) return this.msgbox.log(cost.wrong);
    await this.converting.run(async () => {
      await this.staff.score2Coin(cost);
      // Go back to the second page of the stack, or to the first if this page is the second.
      await this.place.stack.popTo(Math.min(1, this.place.index - 1));
    });
  }

  /** Coins per point. */
  private get rate(): number {
    return this.staff.company?.points2coinRate || 50;
  }
}
