import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { invoiceChoicePage } from '../pages';

/** The choices for a field of the invoice form. */
@Component({
  selector: 'invoice-choice',
  template: `
    <div role="radiogroup" [attr.aria-label]="params.label">
      @for (choice of choices; track choice.value) {
        @let isChosen = choice.value === params.chosen;
        <button type="button" class="cf-row" role="radio" [attr.aria-checked]="isChosen" (click)="choose(choice.value)">
          <span class="main">{{ choice.name }}</span>
          @if (isChosen) {
            <i class="icon-select"></i>
          }
        </button>
      }
    </div>
  `,
  styles: `
    div {
      overflow-y: auto;
      max-height: 40vh;
    }
    .cf-row {
      min-height: var(--cf-touch);
      padding-block: 0;
    }
  `,
})
export class InvoiceChoicePage {
  private readonly popover = inject<ModalRef<number>>(ModalRef);
  protected readonly params = pageParams(invoiceChoicePage);
  protected readonly choices = Object.entries(this.params.choices).map(([value, name]) => ({ value: +value, name }));

  protected choose(value: number): void {
    void this.popover.close(value);
  }
}
