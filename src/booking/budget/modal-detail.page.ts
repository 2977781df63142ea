import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import type { BookingSearch } from '../core/booking-search';
import { modalDetailPage } from './pages';

export interface ModalDetailParams {
  /** 1 for a price, anything else for a flight. */
  type: number;
  priceDetail?: { title: string; priceList: { name: string; num: number }[]; passengerNum: number; totalNum: number };
  /** `service` holds the flight's details as JSON text. */
  planeDetail?: { planeDetail: unknown; place: BookingSearch; service: string };
  isChange?: boolean;
  getTicket?: boolean;
}

/** Takes a price or a flight and shows neither: prices are in `PriceModelPage`, flights in their own modal. */
@Component({ selector: 'modal-detail-page', template: '' })
export class ModalDetailPage {
  readonly params = pageParams(modalDetailPage);
  private readonly modal = inject(ModalRef);

  dismiss(): void {
    void this.modal.close();
  }
}
