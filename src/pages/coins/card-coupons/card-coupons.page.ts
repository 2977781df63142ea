/*
 * Fetches the staff member's vouchers in two requests, one per status, and shows them as a single
 * list. Each entry of the page calls `load`, which first gives outstanding exchanges a short
 * chance to produce their vouchers, then lists the new ones, and requests those in use only after
 * that has worked. The getters hold no data of their own: they merge the two records, so the page
 * has one state and one count. Using a voucher or opening the records only pushes another page.
 */
import { Component, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type LoadState } from '@shared/load-state';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { currentStaff } from '../current-staff';
import { type Card } from '../mall';
import { ECardStatus } from '../mall.enums';
import { collectCards } from '../mall-good-detail/exchange';
import { MallService } from '../mall.service';
import { cardRecordedPage, mallIndexPage, useDetailPage } from '../pages';
import { CardComponent } from './card.component';

/** The vouchers that the user got for coins: first the new ones, then those in use. */
@Component({
  selector: 'app-card-coupons',
  imports: [CardComponent, IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './card-coupons.page.html',
})
export class CardCouponsPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly mall = inject(MallService);

  protected readonly ECardStatus = ECardStatus;
  protected readonly newCards = new LoadedRecord(async () => {
    // Wait at most 3 seconds for vouchers that the mall still has to issue.
    const soon = new Promise((resolve) => setTimeout(resolve, 3000));
    // Collecting comes before the listing, so vouchers issued just now are in the list. Losing the
    // race doesn't stop `collectCards`: it goes on in the background, and its vouchers appear
    // after a later load.
    await Promise.race([collectCards(this.mall, (await currentStaff()).id), soon]);
    return this.cardsOf(ECardStatus.NEW);
  });
  protected readonly cardsInUse = new LoadedRecord(() => this.cardsOf(ECardStatus.IN_USE));

  pageWillEnter(): void {
    void this.load();
  }

  protected get canUseCards(): Card[] {
    // A record that isn't loaded counts as an empty list here, so rely on `state` to tell the two
    // cases apart.
    return [...(this.newCards.value ?? []), ...(this.cardsInUse.value ?? [])];
  }

  /** `empty` only if both lists are empty. */
  protected get state(): LoadState {
    const { newCards, cardsInUse } = this;
    // New vouchers filled and none in use gives `filled`. Otherwise the first record that is
    // neither `filled` nor `empty` decides, so its state isn't hidden by vouchers in the other
    // one.
    if (newCards.state === 'filled') return cardsInUse.state === 'empty' ? 'filled' : cardsInUse.state;
    return newCards.state === 'empty' ? cardsInUse.state : newCards.state;
  }

  /** Undefined until both lists are loaded, and if both are empty. */
  protected get count(): number | undefined {
    return this.state === 'filled' ? this.canUseCards.length : undefined;
  }

  protected async load(): Promise<void> {
    await this.newCards.reload();
    if (!this.newCards.error) await this.cardsInUse.restart();
  }

  useCard(orderId: string, useGoodsId: string): void {
    void this.stack.push(useDetailPage, { orderId, useGoodsId });
  }

  recorded(): void {
    void this.stack.push(cardRecordedPage);
  }

  protected toMall(): void {
    void this.stack.push(mallIndexPage);
  }

  private async cardsOf(status: ECardStatus): Promise<Card[]> {
    const cards = (await this.mall.GetCardCoupons((await currentStaff()).id, status))?.resultData;
    // An empty array is truthy and passes. Only a missing reply or a missing list becomes an
    // error.
    if (!cards) throw new Error('The mall did not list the cards.');
    return cards;
  }
}
