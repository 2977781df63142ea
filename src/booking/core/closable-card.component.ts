import { Component, inject, input } from '@angular/core';
import { ModalRef } from '@app/navigation';

/** The content of a transparent modal: a card, and below it a cross that closes the modal without a result. */
@Component({
  selector: 'closable-card',
  template: `
    <div class="cf-shade"></div>
    <section class="cf-dialog" [attr.aria-label]="heading()">
      <h2>{{ heading() }}</h2>
      <ng-content />
    </section>
    <button type="button" class="cf-icon-button" aria-label="关闭" (click)="modal.close()">
      <i class="icon-shut"></i>
    </button>
  `,
  styles: ':host { display: contents }',
})
export class ClosableCardComponent {
  readonly heading = input.required<string>();

  protected readonly modal = inject(ModalRef);
}
