import { Component, inject, input } from '@angular/core';
import { ModalRef } from '@app/navigation';

/** All that a clear modal shows: a card over the dimmed page, and under it a cross that closes it without a result. */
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
