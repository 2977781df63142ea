// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type Goods } from '../mall';
import { cardModalPage } from '../pages';

/**
 * The result that the opener gets if the user picks an item. Closing in another way gives no
 * value.
 */
export interface CardChoice {
  target: 'CardShow';
  params: { goodsId: string };
}

/** Offers items of the coin mall at the bottom of the screen. */
@Component({
  imports: [AmountPipe],
  template: `
    <div class="box">
      <div class="tiles">
        @for (goods of CardInfo; track $index) {
          <button type="button" (click)="goBuy(goods); $event.stopPropagation()">
            <img [src]="goods.middleImg" alt="" />
            <span class="cf-cut">{{ goods.name }}</span>
            <span class="cf-soft"
              >帆币：<b class="cf-amount">{{ goods.price | amount }}</b></span
            >
          </button>
        }
      </div>
      <button type="button" class="cf-button secondary wide">关闭</button>
    </div>
  `,
  styleUrl: './card-modal.page.scss',
  host: { '(click)': 'dismiss()' },
})
export class CardModalPage {
  private readonly modal = inject<ModalRef<CardChoice>>(ModalRef);
  /**
   * Without `cardInfo` the list is empty, and only the button 关闭 remains.
   */
  protected readonly CardInfo = pageParams(cardModalPage).cardInfo ?? [];

  /**
   * Runs for every click that bubbles up to the host. That is how 关闭 works, as it has no handler
   * of its own.
   */
  dismiss(): void {
    void this.modal.close();
  }

  /**
   * The template stops the click after this call. Otherwise it would reach the host too, and
   * `dismiss` would close the modal a second time, without the choice.
   */
  goBuy(goods: Goods): void {
    void this.modal.close({ target: 'CardShow', params: { goodsId: goods.id } });
  }
}
