/*
 * Shows the cancellation terms in a dialog over a shade, with a single close button below it. The
 * texts are constants in the template, so no order is read and no fee is computed here.
 */
import { Component, inject } from '@angular/core';
import { ModalRef } from '@app/navigation';

/** The car service calculates the real fee, so it may differ from this fixed text. */
@Component({
  selector: 'cancel-rule',
  template: `
    <div class="cf-shade"></div>
    <section class="cf-dialog">
      <h2>订单取消规则</h2>
      <p>1、订单状态为“呼叫中”时，可免费取消</p>
      <p>2、司机接单后前<b>三分钟</b>内可<b>免费</b>取消订单;</p>
      <p>3、司机接单<b>3～10分钟</b>内取消扣除预估价格<b>10%</b>的费用；</p>
      <p>4、司机接单<b>10分钟</b>后取消扣除预估价格<b>20%</b>的费用</p>
    </section>
    <button type="button" class="cf-icon-button" aria-label="关闭" (click)="closeModel()">
      <i class="icon-shut"></i>
    </button>
  `,
  styles: `
    p {
      margin-top: var(--cf-gap-s);
      font-size: var(--cf-size-small);
      text-align: start;
    }
    b {
      color: var(--cf-mark-text);
    }
  `,
})
export class CanceRulePage {
  private readonly modal = inject(ModalRef);

  /**
   * Closes without a value, since there is nothing to choose. The template has no use for the
   * promise, so `void` drops it.
   */
  protected closeModel(): void {
    void this.modal.close();
  }
}
