/*
 * Lists the vouchers whose status is `USED`, without any action on them. The list is requested
 * once, when Angular initialises the page. As long as there are no rows, whether because of
 * loading, an error or an empty list, the template shows the page state instead, whose retry goes
 * back to the same record.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { currentStaff } from '../current-staff';
import { type Card } from '../mall';
import { ECardStatus } from '../mall.enums';
import { MallService } from '../mall.service';
import { CardComponent } from './card.component';

/** The vouchers that the user has used. */
@Component({
  selector: 'card-recorded',
  imports: [CardComponent, IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="使用记录" />
    <ion-content>
      @for (card of cards.value; track $index) {
        <mall-card [card]="card"><span class="cf-tag off">已使用</span></mall-card>
      } @empty {
        <page-state
          [state]="cards.state"
          [error]="cards.error"
          emptyPicture="jilu"
          emptyText="暂无记录"
          (retry)="cards.retry()"
        />
      }
    </ion-content>
  `,
})
export class CardRecordedPage implements OnInit {
  private readonly mall = inject(MallService);
  protected readonly cards = new LoadedRecord(() => this.usedCards());

  ngOnInit(): void {
    // The promise isn't awaited, because the template follows the progress and the error through
    // `cards`.
    void this.cards.reload();
  }

  /** A reply without a list must not look like an empty list. */
  private async usedCards(): Promise<Card[]> {
    const reply = await this.mall.GetCardCoupons((await currentStaff()).id, ECardStatus.USED);
    // A user without used vouchers gets `[]`, which is truthy, so the page shows 暂无记录 rather than
    // an error.
    if (!reply?.resultData) throw new Error('The mall did not list the cards.');
    return reply.resultData;
  }
}
