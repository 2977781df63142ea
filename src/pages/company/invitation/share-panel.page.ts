import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { sharePanelPage } from '../pages';

/** Call these functions directly in the click handler, because browsers only allow copying during a tap. */
export interface ShareWays {
  sendWx(): void;
  copyLink(): void;
  /** A link that opens the SMS app. Undefined if the device has none. */
  sms?: string;
}

@Component({
  template: `
    <div class="cf-tiles" [style.--columns]="ways.sms ? 3 : 2">
      <button type="button" (click)="ways.sendWx(); modal.close()"><i class="icon-bubble wechat"></i>分享到微信</button>
      @if (ways.sms) {
        <a [href]="ways.sms" (click)="modal.close()"><i class="icon-mail"></i>通过短信发送</a>
      }
      <button type="button" (click)="ways.copyLink(); modal.close()"><i class="icon-link"></i>复制链接</button>
    </div>
    <div class="cf-actions"><button type="button" class="cf-button quiet" (click)="modal.close()">取消</button></div>
  `,
  styles: `
    :host {
      background: var(--cf-card);
    }
    .cf-tiles {
      flex: 1;
      align-items: center;
    }
    .cf-tiles .wechat {
      color: var(--cf-done-text);
    }
  `,
})
export class SharePanelPage {
  protected readonly ways = pageParams(sharePanelPage);
  protected readonly modal = inject(ModalRef);
}
