import { Injectable } from '@angular/core';
import { HostHooks } from '@shared/host-hooks';
import { type AlipayOrder } from './trade';

export interface PayClientHooks {
  /** Never called, because the app's HTTP interceptors add the token. */
  getToken(): Promise<unknown>;
  /** The base address of the pay service, without a slash at the end. */
  getBaseData(): Promise<{ api?: string } | null | undefined>;
  getImgSourceUrl(): Promise<string>;
  /** Opens Alipay. The result "9000" means that the user has paid. */
  orderPay(order: AlipayOrder): Promise<string>;
}

@Injectable({ providedIn: 'root' })
export class ConfigService extends HostHooks<PayClientHooks> {
  /** The URL of the picture folder. Empty until the host app has sent it. */
  imgUrl = '';

  readonly getToken = this.hook('getToken');
  readonly getBaseData = this.hook('getBaseData');
  readonly getImgSourceUrl = this.hook('getImgSourceUrl');
  readonly orderPay = this.hook('orderPay');
}
