import { Injectable } from '@angular/core';
import { failIfGivenUp } from '@shared/work';
import { shell } from './globals';

/** Payments through the Alipay app on the phone. */
@Injectable({ providedIn: 'root' })
export class Alipay {
  /** Not in browsers, nor in messaging clients. */
  get available(): boolean {
    return !!shell.cordova?.plugins?.alipay;
  }

  /**
   * Takes the order text of the pay service. Resolves with "9000" when it is paid; anything else means it is not. It
   * doesn't open for who has given up waiting, and may have paid in another way.
   */
  async pay(order: string): Promise<string> {
    failIfGivenUp();
    const plugin = shell.cordova?.plugins?.alipay;
    if (!plugin) return '';
    return new Promise((resolve, reject) =>
      plugin.payment(order, (result) => resolve(String(result.resultStatus)), reject),
    );
  }
}
