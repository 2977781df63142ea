import { Component, computed, input } from '@angular/core';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { layOut } from './range-layout';

/** Shows where a budget lies between the lowest and the highest price. */
@Component({
  selector: 'app-price-range',
  imports: [AmountPipe],
  template: `
    @let at = layout();
    <span>低</span>
    <div class="line">
      @if (at.low) {
        <span class="end low" [style.left]="at.low">{{ low() | amount }}</span>
      }
      <span class="budget" [style.left]="at.budget"
        ><b>{{ budget() | amount }}</b></span
      >
      @if (at.high) {
        <span class="end high" [style.left]="at.high">{{ high() | amount }}</span>
      }
    </div>
    <span>高</span>
  `,
  styleUrl: './price-range.component.scss',
})
export class PriceRangeComponent {
  readonly low = input<number>();
  readonly high = input<number>();
  readonly budget = input<number>();

  protected readonly layout = computed(() => layOut(this.low() ?? 0, this.high() ?? 0, this.budget() ?? 0));
}
