import { Injectable } from '@angular/core';
import { failIfGivenUp } from '@shared/work';
import { type AlipayResult, shell } from './globals';

@Injectable({ providedIn: 'root' })
export class Alipay {
  /** Always false in browsers and messaging clients. */
  get available(): boolean {
    return !!shell.cordova?.plugins?.alipay;
  }

  /**
   * `order` is a text from the pay service. Resolves with Alipay's result code, which is "9000" only if the user has
   * paid. Rejects if the user has already seen a timeout message, because they may have paid in another way since.
   */
  async pay(order: string): Promise<string> {
    failIfGivenUp();
    const plugin = shell.cordova?.plugins?.alipay;
    if (!plugin) return '';
    return new Promise((resolve, reject) => {
      const tell = ({ resultStatus }: AlipayResult) => resolve(String(resultStatus));
      // Some versions of the plugin call only "9000" a success, and report the other codes as failures.
      plugin.payment(order, tell, (failure) => (failure?.resultStatus ? tell(failure) : reject(failure)));
    });
  }
}
