/*
 * Loads one coin change by the id from the page parameters and prepares it for the template. The
 * loader keeps the fields of the record and adds a time, a label for its kind and the kind for the
 * mark. Loading starts when Angular initialises the page.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { coin_change_str, tradeType } from '@api/model/enums';
import { pageParams } from '@app/navigation';
import { CoinService } from '@app/services/coin.service';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { coinDetailPage } from '../pages';
import { TradeMarkComponent } from './trade-mark.component';

/** One change of the user's coin balance. */
@Component({
  imports: [AmountPipe, IonContent, PageStateComponent, TimePipe, TitleBarComponent, TradeMarkComponent],
  templateUrl: './coin-detail.page.html',
  styleUrl: './coin-detail.page.scss',
})
export class CoinDetailPage implements OnInit {
  private readonly id = pageParams(coinDetailPage).id;
  private readonly coins = inject(CoinService);

  protected readonly coinAccountChange = new LoadedRecord(async () => {
    const record = await this.coins.getTradeRecord(this.id);
    // Without this check, reading the fields of a missing record below would throw, and the page
    // would report an error instead of a record without a value.
    if (!record) return undefined;
    // `created_at` wins over `createdAt` if both are set. `mark` is left undefined for `UNLOCK`,
    // while the label is still looked up for that kind.
    return {
      ...record,
      time: record.created_at || record.createdAt,
      label: coin_change_str[record.tradeType],
      mark: record.tradeType === tradeType.UNLOCK ? undefined : record.tradeType,
    };
  });

  ngOnInit(): void {
    void this.coinAccountChange.reload();
  }
}
