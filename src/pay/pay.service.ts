import { Injectable, inject } from '@angular/core';
import { CFHttpService } from './cf-http.service';

@Injectable({ providedIn: 'root' })
export class PayService {
  private readonly http = inject(CFHttpService);
  private readonly projectName = '/chengfan-pay';

  /** Opens a trade. Bookings and rides don't need it: their services open their own. */
  creatPayOrder<T>(trade: object): Promise<T> {
    return this.http.$httpPost<T>(`${this.projectName}/trade/createPay`, trade);
  }
}
