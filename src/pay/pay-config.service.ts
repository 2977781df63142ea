import { Injectable } from '@angular/core';
import { type PayClientHooks } from './client/config.service';
import { HostHooks } from '@shared/host-hooks';
import { type PaidOrder } from './pay-order';

export interface PayScreenHooks extends Pick<PayClientHooks, 'getToken' | 'getBaseData'> {
  /** `coin` is the balance of the user's coins, in fen. */
  getCurrentUser(): Promise<{ coin?: number } | null | undefined>;
  /** No page calls this, because the data of each payment contains the accounts that can pay. */
  getCompanyAccounts(staffIds: string[]): Promise<unknown>;
  hasAlipay(): Promise<boolean>;
  goHome(): Promise<unknown>;
  /** Opens the list of orders of this kind. */
  goOrderDetail(order: PaidOrder): Promise<unknown>;
}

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
