// Nothing in the app uses this yet.
import { Component } from '@angular/core';
import { EPaymentMethod } from './payment-method';

/** Never shown: users pay on `PayTypePage`. */
@Component({ selector: 'payment', template: '' })
export class PaymentPage {
  readonly showAccounts = false;
  readonly payMethod = [
    { name: '企业授信', payMode: EPaymentMethod.CREDIT_ACCOUNT },
    { name: '支付宝', payMode: EPaymentMethod.ALIPAY },
    { name: '微信支付', payMode: EPaymentMethod.WECHAT },
  ];
}
