/*
 * Sends a refund to the address for flights or for trains and turns an answer without success into
 * an error. Both methods go through `send`, so callers may continue as soon as the promise
 * resolves.
 */
import { Injectable, inject } from '@angular/core';
import { type UrlPath, urlPath } from '@shared/url-path';
import { CFHttpService } from '../../core/http/cf-http.service';
import { type RefundBody } from './request';

/** The methods reject unless the supplier has accepted the refund. */
@Injectable({ providedIn: 'root' })
export class RefundService {
  private readonly http = inject(CFHttpService);

  refundPlaneTicket(refund: RefundBody): Promise<void> {
    return this.send(urlPath`/flight/order/return`, refund);
  }

  refundTrainTicket(refund: RefundBody): Promise<void> {
    return this.send(urlPath`/train/order/return`, refund);
  }

  private async send(path: UrlPath, refund: RefundBody): Promise<void> {
    const status = (await this.http.change<{ status?: string }>(path, refund)).status;
    // Upper and lower case are equal here, and a missing status throws too.
    if (status?.toLowerCase() !== 'success') throw new Error(`The refund was answered with the status ${status}`);
  }
}
