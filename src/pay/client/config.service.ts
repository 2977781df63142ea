import { Injectable } from '@angular/core';
import { HostHooks } from '@shared/host-hooks';
import { type AlipayOrder } from './trade';

export interface PayClientHooks {
  /** Only kept: the app's interceptors put the token on every request. */
  getToken(): Promise<unknown>;
  /** Where the pay service is, without a slash at the end. */
  getBaseData(): Promise<{ api?: string } | null | undefined>;
  getImgSourceUrl(): Promise<string>;
  /** Hands an order to Alipay. "9000" means paid. */
  orderPay(order: AlipayOrder): Promise<string>;
}

/** The host, as the pay client sees it. */
@Injectable({ providedIn: 'root' })
export class ConfigService extends HostHooks<PayClientHooks> {
  /** The folder of pictures, as last read. */
  imgUrl = '';

  readonly getToken = this.hook('getToken');
  readonly getBaseData = this.hook('getBaseData');
  readonly getImgSourceUrl = this.hook('getImgSourceUrl');
  readonly orderPay = this.hook('orderPay');
}
