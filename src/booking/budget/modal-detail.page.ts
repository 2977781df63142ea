import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { modalDetailPage } from './pages';

/** Shows nothing. Use `PriceModelPage` for a price and `PlaneModelPage` for a flight. */
@Component({ selector: 'modal-detail-page', template: '' })
export class ModalDetailPage {
  readonly params = pageParams(modalDetailPage);
  private readonly modal = inject(ModalRef);

  dismiss(): void {
    void this.modal.close();
  }
}
