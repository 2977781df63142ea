import { Injectable, inject } from '@angular/core';
import { Navigation, type PageHandle } from '@app/navigation';
import { ChengfanPayService } from './client/chengfan-pay.service';
import { type PayClientHooks } from './client/config.service';
import { PagesMapService } from './pages';
import { PayConfigService, type PayScreenHooks } from './pay-config.service';
import { type PayOrder } from './pay-order';

type PayHooks = Pick<PayScreenHooks, 'getToken' | 'getBaseData'> & Partial<PayScreenHooks & PayClientHooks>;

/** Opens the pay pages for the booking package. */
@Injectable({ providedIn: 'root' })
export class PayPageService {
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(PagesMapService);
  private readonly host = inject(PayConfigService);
  private readonly client = inject(ChengfanPayService);
  private clientHooks?: Partial<PayClientHooks>;

  /** Sets the functions of the host app that the pay pages and the pay client call. */
  async config(hooks: PayHooks): Promise<void> {
    this.host.configure(hooks);
    const { getToken, getBaseData, orderPay } = hooks;
    if (!getToken || !getBaseData) throw new Error('The pay screens need getToken and getBaseData');
    this.clientHooks = { getToken, getBaseData, orderPay, getImgSourceUrl: () => this.getImgSourceUrl() };
    void this.client.config(this.clientHooks);
  }

  /** Resolves without waiting for the payment. */
  async pay(order: PayOrder): Promise<void> {
    // The car pages may have set other callbacks, which can't open Alipay.
    if (this.clientHooks) void this.client.config(this.clientHooks);
    this.gotoPage(this.pages.getComponentByName('pay-type'), order);
  }

  gotoPage(page: PageHandle<{ order?: PayOrder } | void>, order: PayOrder): void {
    void this.navigation.activeStack.push(page, { order });
  }

  /** The pay pages need no picture folder. */
  async getImgSourceUrl(): Promise<string> {
    return '';
  }
}
