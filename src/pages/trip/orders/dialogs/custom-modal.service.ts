// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { customModalPage } from '../pages';
import { type PriceDetail } from './price-blocks';
import { type JourneyRecord } from './trip-line';

export type ModalData = ({ type: 'priceDetail' } & PriceDetail) | { type: 'tripLine'; tripDetail?: JourneyRecord };

/** Shows the parts of an order's price, or the line of a flight, over the page. */
@Injectable({ providedIn: 'root' })
export class CustomModalService {
  private readonly overlays = inject(Overlays);

  /** Resolves when the dialog has gone, in whatever way. */
  async openDialog(data: ModalData): Promise<void> {
    const label = data.type === 'tripLine' ? '航班详情' : '价格明细';
    await this.overlays.modal(customModalPage, data, { cover: 'clear', label }).closed;
  }
}
