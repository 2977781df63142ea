import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { modalDetailPage } from './pages';

/** An empty modal. `PriceModelPage` and `PlaneModelPage` show prices and flights instead. */
@Component({ selector: 'modal-detail-page', template: '' })
export class ModalDetailPage {
  readonly params = pageParams(modalDetailPage);
  private readonly modal = inject(ModalRef);

  dismiss(): void {
    void this.modal.close();
  }
}
