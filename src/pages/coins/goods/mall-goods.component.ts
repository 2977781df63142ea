/*
 * Draws the small picture, name and price of an item. It handles no clicks itself, so the
 * surrounding button has to.
 */
import { Component, input } from '@angular/core';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type Goods } from '../mall';

/** Put this component inside a button: `<button class="cf-card"><mall-goods …>`. */
@Component({
  selector: 'mall-goods',
  imports: [AmountPipe],
  template: `
    <span class="picture">
      @if (hotItem()?.smallImg; as picture) {
        <img [src]="picture" alt="" loading="lazy" />
      }
    </span>
    @if (hotItem(); as goods) {
      <span class="text">
        <b class="name">{{ goods.name }}</b>
        <span class="cf-amount"><small>帆币&nbsp;</small>{{ goods.price | amount }}</span>
      </span>
    }
  `,
  styleUrl: './mall-goods.component.scss',
})
export class MallGoodsComponent {
  /**
   * May be left out: then only the empty picture box is drawn. An item without `smallImg` keeps
   * that box too, next to its text.
   */
  readonly hotItem = input<Goods>();
}
