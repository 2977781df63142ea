import { Component, inject } from '@angular/core';
import { type PageHooks } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { currentStaff } from '../current-staff';
import { type Card } from '../mall';
import { ECardStatus } from '../mall.enums';
import { MallService } from '../mall.service';
import { CardComponent } from './card.component';

/** The cards that the user has used. */
@Component({
  selector: 'card-recorded',
  imports: [CardComponent, IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="使用记录" />
    <ion-content>
      @for (card of canUseCards; track $index) {
        <mall-card [card]="card"><span class="cf-tag off">已使用</span></mall-card>
      } @empty {
        <page-state state="empty" emptyPicture="jilu" emptyText="暂无记录" />
      }
    </ion-content>
  `,
})
export class CardRecordedPage implements PageHooks {
  private readonly mall = inject(MallService);
  protected canUseCards?: Card[];

  /** A reply without a list is a failure: it must not read as "no records". */
  async pageCanEnter(): Promise<boolean> {
    this.canUseCards ??= (await this.mall.GetCardCoupons((await currentStaff()).id, ECardStatus.USED))?.resultData;
    return !!this.canUseCards;
  }
}
