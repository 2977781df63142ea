import { CUSTOM_ELEMENTS_SCHEMA, Component, inject } from '@angular/core';
import { defineCustomElement } from '@ionic/core/components/ion-back-button.js';
import { ModalRef } from './overlays';
import { PagePlace } from './page-stack';

/** The back button of a page's title bar. It shows when there is something to go back to. */
@Component({
  selector: 'back-button',
  template: `
    @if (place.index > 0 || modal) {
      <ion-back-button text="" aria-label="返回" style="display: block" (click)="goBack()" />
    }
  `,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class BackButton {
  protected readonly place = inject(PagePlace);
  protected readonly modal = inject(ModalRef, { optional: true });

  constructor() {
    defineCustomElement();
  }

  protected goBack(): void {
    if (this.place.index > 0) void this.place.stack.pop();
    else void this.modal?.close();
  }
}
