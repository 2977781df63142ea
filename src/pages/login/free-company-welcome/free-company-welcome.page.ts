import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { WebPanelComponent } from '../web-panel.component';

/** Shown after a registration on the website. */
@Component({
  selector: 'free-company-welcome-page',
  imports: [IonContent, WebPanelComponent],
  host: { class: 'cf-wide' },
  template: `
    <ion-content>
      <web-panel>
        <div>
          <h1><i class="icon-check-mark-block"></i>注册成功</h1>
          <p class="cf-soft">请扫描二维码下载应用登录使用</p>
          <img src="assets/images/app-qr.png" alt="应用下载二维码" width="229" height="229" />
        </div>
      </web-panel>
    </ion-content>
  `,
  styles: `
    div {
      display: grid;
      align-content: center;
      justify-items: center;
      gap: var(--cf-gap-l);
      min-height: 100%;
      padding-block: var(--cf-gap-xl);
      box-sizing: border-box;
    }
    h1 {
      font-size: var(--cf-size-figure);
    }
    i {
      margin-inline-end: 0.3em;
      color: var(--cf-done);
    }
  `,
})
export class FreeCompanyWelcomePage {}
