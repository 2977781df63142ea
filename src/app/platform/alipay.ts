import { Injectable } from '@angular/core';
import { shell } from './globals';

/** Payments through the Alipay app on the phone. */
@Injectable({ providedIn: 'root' })
export class Alipay {
  /** Takes the order text of the pay service. Resolves with "9000" when it is paid; anything else means it is not. */
  pay(order: string): Promise<string> {
    const plugin = shell.cordova?.plugins?.alipay;
    if (!plugin) return Promise.resolve('');
    return new Promise((resolve, reject) =>
      plugin.payment(order, (result) => resolve(String(result.resultStatus)), reject),
    );
  }
}
