/*
 * Presents an item of the mall: its name and price in coins, followed by the usage notes as a
 * list. It only displays what the parent binds, and `compact` does no more than set a class on the
 * host for the stylesheet.
 */
import { Component, input } from '@angular/core';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type Goods } from '../mall';

@Component({
  selector: 'goods-description',
  imports: [AmountPipe],
  template: `
    <section class="cf-card padded title">
      <h2>{{ goods().name }}</h2>
      <span class="cf-amount large">{{ goods().price | amount }}<small>帆币</small></span>
    </section>
    <section class="cf-card padded">
      <h3>使用说明：</h3>
      <ul class="cf-soft">
        @for (line of lines(); track $index) {
          <li>{{ line }}</li>
        }
      </ul>
    </section>
  `,
  styleUrl: './goods-description.component.scss',
  host: { '[class.compact]': 'compact()' },
})
export class GoodsDescriptionComponent {
  readonly goods = input.required<Goods>();
  /**
   * Tracked by index in the template, so the same line may occur twice.
   */
  readonly lines = input.required<string[]>();
  /** Shows the price next to the name, for items that are already paid. */
  readonly compact = input(false);
}
