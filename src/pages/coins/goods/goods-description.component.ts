import { Component, input } from '@angular/core';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type Goods } from '../mall';

/** What a goods is, what it costs and how its card is used. */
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
  readonly lines = input.required<string[]>();
  /** The price beside the name, where it is paid already. */
  readonly compact = input(false);
}
