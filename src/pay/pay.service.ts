// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { dataOf } from '@shared/package-client';
import { urlPath } from '@shared/url-path';
import { CFHttpService } from './cf-http.service';

@Injectable({ providedIn: 'root' })
export class PayService {
  private readonly http = inject(CFHttpService);

  /** Creates a trade. For bookings and rides, their own services do this. */
  async creatPayOrder<Trade>(trade: object): Promise<Trade> {
    return dataOf(await this.http.$httpPost<Trade>(urlPath`/chengfan-pay/trade/createPay`, trade));
  }
}
