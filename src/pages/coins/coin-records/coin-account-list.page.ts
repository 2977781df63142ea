/*
 * Shows the coin changes page by page and opens the details of one when it is tapped. Entering the
 * page refreshes the list. The paged list then asks for numbered pages, and `rowOf` turns each
 * change into a row with the weekday, the day and the amount ready for display.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { type CoinChange } from '@models/staff/coin-change';
import { formatDate, weekday } from '@shared/dates';
import { PagedList, numberedPages } from '@shared/paged-list';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { CurrencyIntPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { currentStaff } from '../current-staff';
import { coinDetailPage } from '../pages';
import { TradeMarkComponent } from './trade-mark.component';

/**
 * Sent from page 2 on. Page 1 uses the default size of `getCoinAccountChanges`, so the two sizes
 * must agree, or rows where the pages meet could be repeated or skipped.
 */
const limit = 10;

/** All changes of the user's coin balance. */
@Component({
  imports: [IonContent, ListEndComponent, PageStateComponent, TitleBarComponent, TradeMarkComponent],
  templateUrl: './coin-account-list.page.html',
  styleUrl: './coin-account-list.page.scss',
})
export class CoinAccountListPage implements PageHooks {
  private readonly stack = inject(PageStack);

  protected readonly coinList = new PagedList(async () => {
    // Looked up once, outside the page callback, so all pages of one run belong to the same staff
    // member.
    const staff = await currentStaff();
    return numberedPages(async (page) => {
      const reply = await (page === 1 ? staff.getCoinAccountChanges() : staff.getCoinAccountChanges(limit, page));
      // A missing reply or list counts as a page without rows, not as an error.
      return (reply?.list ?? []).map(rowOf);
    });
  });

  pageWillEnter(): void {
    void this.coinList.refresh();
  }

  detail(id: string): void {
    void this.stack.push(coinDetailPage, { id });
  }
}

function rowOf(change: CoinChange) {
  // Converted first, so that the comparison below also works for text: '-1' becomes -1 and stays a
  // plain number, while '-20' goes through the pipe.
  const amount = Number(change.amount);
  return {
    ...change,
    weekDay: weekday(change.created_at),
    day: formatDate(change.created_at, 'MM-DD'),
    // `CurrencyIntPipe` treats -1 as a missing budget, so it isn't used for a change of -1 coin.
    amount: amount === -1 ? amount : new CurrencyIntPipe().transform(amount),
  };
}
