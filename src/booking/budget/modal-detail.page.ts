import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { modalDetailPage } from './pages';

/** Takes a price or a flight and shows neither: prices are in `PriceModelPage`, flights in their own modal. */
@Component({ selector: 'modal-detail-page', template: '' })
export class ModalDetailPage {
  readonly params = pageParams(modalDetailPage);
  private readonly modal = inject(ModalRef);

  dismiss(): void {
    void this.modal.close();
  }
}
