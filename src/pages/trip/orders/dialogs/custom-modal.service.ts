// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { customModalPage } from '../pages';
import { type PriceDetail } from './price-blocks';
import { type JourneyRecord } from './trip-line';

export type ModalData = ({ type: 'priceDetail' } & PriceDetail) | { type: 'tripLine'; tripDetail?: JourneyRecord };

/** Opens a dialog about a price or a flight. */
@Injectable({ providedIn: 'root' })
export class CustomModalService {
  private readonly overlays = inject(Overlays);

  /** Resolves when the dialog has closed. */
  async openDialog(data: ModalData): Promise<void> {
    const label = data.type === 'tripLine' ? '航班详情' : '价格明细';
    await this.overlays.modal(customModalPage, data, { cover: 'clear', label }).closed;
  }
}
