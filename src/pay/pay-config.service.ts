import { Injectable } from '@angular/core';
import { type PayClientHooks } from './client/config.service';
import { HostHooks } from '@shared/host-hooks';
import { type PaidOrder } from './pay-order';

export interface PayScreenHooks extends Pick<PayClientHooks, 'getToken' | 'getBaseData'> {
  /** `coin` is the balance of the person's coins, each worth a fen. */
  getCurrentUser(): Promise<{ coin?: number } | null | undefined>;
  /** No screen asks for them: a trade names its own accounts. */
  getCompanyAccounts(staffIds: string[]): Promise<unknown>;
  /** Whether Alipay can be opened from here. */
  hasAlipay(): Promise<boolean>;
  goHome(): Promise<unknown>;
  /** Opens the list of the orders of that kind. */
  goOrderDetail(order: PaidOrder): Promise<unknown>;
}

/** The host, as the pay screens see it. */
@Injectable({ providedIn: 'root' })
export class PayConfigService extends HostHooks<PayScreenHooks> {
  readonly getToken = this.hook('getToken');
  readonly getBaseData = this.hook('getBaseData');
  readonly getCurrentUser = this.hook('getCurrentUser');
  readonly getCompanyAccounts = this.hook('getCompanyAccounts');
  readonly hasAlipay = this.hook('hasAlipay');
  readonly goHome = this.hook('goHome');
  readonly goOrderDetail = this.hook('goOrderDetail');
}
