/*
 * Offers two choices and closes its popover with the chosen text; outside a popover, a click does
 * nothing.
 */
import { Component, inject } from '@angular/core';
import { ModalRef } from '@app/navigation';

@Component({
  template: `
    @for (choice of ['从早到晚', '从晚到早']; track choice) {
      <button type="button" class="cf-row" (click)="popover?.close(choice)">{{ choice }}</button>
    }
  `,
})
export class TrialMenuPage {
  protected readonly popover = inject<ModalRef<string>>(ModalRef, { optional: true });
}
