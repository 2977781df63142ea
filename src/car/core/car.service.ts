import { Injectable, inject } from '@angular/core';
import { Refusal } from '@shared/refusal';
import { urlPath } from '@shared/url-path';
import { type CancelRule, type CarOrder, type Position } from './car-order';
import { type EstimateReply, type Estimates, estimatesOf } from './estimates';
import { type CarCity } from './host-config';
import { CFHttpService } from './http/cf-http.service';
import { type Appraisal, type EstimateRequest, type OrderQuery, type OrderRequest } from './ride-requests';

/** `status` is "SUCCESS", or `message` says why the service refused the request. */
export interface Outcome {
  status?: string;
  message?: string;
}

export interface CancelReply extends Outcome {
  /** 200 if the order was cancelled. */
  code?: number;
  /** The cancellation fee in yuan. */
  payPrice?: number | null;
}

interface RunningOrder {
  hasRunningOrder: boolean;
  carOrderVm?: CarOrder;
}

/** All methods reject with the service's message if the reply has an error code. */
@Injectable({ providedIn: 'root' })
export class CarService {
  private readonly http = inject(CFHttpService);

  async getBusinessCarList(ride: EstimateRequest): Promise<Estimates> {
    return estimatesOf(await this.http.query<EstimateReply>(urlPath`/order/estimate-list`, ride));
  }

  // Nothing in the app uses this yet.
  getEstimatePrice(ride: object): Promise<unknown> {
    return this.http.query(urlPath`/order/estimate-price`, ride);
  }

  async callCar(request: OrderRequest): Promise<CarOrder> {
    const order = await this.http.change<CarOrder & Outcome>(urlPath`/order/create`, request);
    // The service can refuse an order without an error code.
    if (!order.id) throw new Refusal('', order.message ?? '');
    return order;
  }

  async getCancelRule(id: string): Promise<CancelRule> {
    const terms = await this.http.get<CancelRule & Outcome>(urlPath`/order/${id}/cancel/confirm`);
    // If there is an amount, `status` describes the fee, not whether the request succeeded.
    if (terms.amount == null && terms.status && !succeeded(terms)) throw new Refusal('', terms.message ?? '');
    return terms;
  }

  cancelOrder({ id, deviceUuid, deviceIp }: CarOrder): Promise<CancelReply> {
    return this.http.change<CancelReply>(urlPath`/order/cancel`, { id, deviceUuid, deviceIp });
  }

  /** During a ride, the request also sends the passenger's position. */
  getOrderDetail(query: { id: string; passengerLatitude?: number; passengerLongitude?: number }): Promise<CarOrder> {
    return this.http.query(urlPath`/order/detail`, { ...query, mark: 'app' });
  }

  costConfirmation(id: string): Promise<Outcome> {
    return this.http.change<Outcome>(urlPath`/order/pay`, { id });
  }

  publishAppraise(appraisal: Appraisal): Promise<Outcome> {
    return this.http.change<Outcome>(urlPath`/order/comment`, appraisal);
  }

  /** `amount` is the number of orders on all pages. */
  getCarOrderList(query: OrderQuery): Promise<{ amount: number; carOrderVmlist?: CarOrder[] | null }> {
    return this.http.query(urlPath`/order/self`, query);
  }

  getUnfinishedOrder(): Promise<RunningOrder> {
    return this.http.get(urlPath`/order/self/running`);
  }

  getBookOrder(): Promise<RunningOrder> {
    return this.http.get(urlPath`/order/self/book`);
  }

  // Nothing in the app uses this yet.
  getLocationInfo({ lat, lng }: { lat: number; lng: number }): Promise<CarCity> {
    return this.http.get(urlPath`/cities/location/${lat}/${lng}`);
  }

  /** Converts a position to the map service's coordinates. */
  transformLocation({ latitude, longitude }: Position): Promise<Position> {
    return this.http.get(urlPath`/cities/Amap/${latitude}/${longitude}`);
  }
}

export const succeeded = (outcome: Outcome | null): boolean => outcome?.status === 'SUCCESS';
