// Nothing in the app uses this yet.
import { Component, computed, input } from '@angular/core';
import { type PriceDetail, priceBlocksOf } from './price-blocks';

/** The parts of an order's price or refund. */
@Component({
  selector: 'custom-modal',
  template: `
    @for (block of blocks(); track $index) {
      <div [class]="block.kind">
        @for (line of block.lines; track $index) {
          <p>
            <span class="name">{{ line.name }}</span>
            <span class="amount cf-yuan">{{ line.amount }}</span>
            <small class="cf-soft">{{ line.count }}</small>
          </p>
        }
      </div>
    }
  `,
  styleUrl: './custom-modal.component.scss',
})
export class CustomModalComponent {
  /**
   * Required: reading it before the parent has bound a value throws an error.
   */
  readonly modalData = input.required<PriceDetail>();

  /**
   * Computed again only when `modalData` gets another object. Changing a field of the same object
   * in place leaves the old blocks on screen, so callers must pass a new one.
   */
  protected readonly blocks = computed(() => priceBlocksOf(this.modalData()));
}
