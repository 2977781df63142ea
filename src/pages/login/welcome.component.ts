// Nothing in the app uses this yet.
import { Component, inject, input } from '@angular/core';
import { PageStack } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { loginPage } from './pages';

@Component({
  selector: 'welcome-content',
  imports: [IonContent],
  template: `
    <ion-content>
      <main class="column">
        <h1>{{ heading() }}</h1>
        <p>{{ description() }}</p>
        <p class="company">{{ company() }}</p>
        <button type="button" class="cf-button wide" (click)="goLogin()">开启智能商旅</button>
        <img src="assets/images/QR.png" alt="微信公众号二维码" />
        <p class="caption">关注微信公众号，绑定登录信息可以及时获取通知和最新资讯</p>
      </main>
    </ion-content>
  `,
  styleUrls: ['./night.scss', './welcome.component.scss'],
})
export class WelcomeComponent {
  private readonly stack = inject(PageStack);

  readonly heading = input.required<string>();
  readonly description = input<string>();
  readonly company = input<string>();

  goLogin(): void {
    void this.stack.push(loginPage);
  }
}
