/*
 * Shows a list of buttons, each running one call on a device or messaging service, above a log
 * that collects the outcomes. A tap passes the trial's name and function to `run`, which awaits
 * the result and appends it as one line through `write`. Events the user does not start here, such
 * as shares, network changes and notifications, reach the same log through listeners set up in the
 * constructor. The share topics are subscribed at once, the device listeners only after
 * `phone.ready` resolves.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { shareCanceled, shareSucceeded } from '@app/services/messaging/share-topics';
import { IonContent } from '@ionic/angular/ion-content';
import { Alipay } from '@app/platform/alipay';
import { AnalyticsPlugins } from '@app/platform/analytics-plugins';
import { QuickActions, UniversalLinks } from '@app/platform/app-links';
import { HotUpdate } from '@app/platform/hot-update';
import { InAppBrowserService } from '@app/platform/in-app-browser.service';
import { NativeDatePicker } from '@app/platform/native-date-picker';
import { NetworkState } from '@app/platform/network-state';
import { PhoneShell } from '@app/platform/phone-shell';
import { PushPlugin } from '@app/platform/push-plugin';
import { DDTALK_API } from '@app/services/messaging/dingtalk';
import { WX_API } from '@app/services/messaging/wechat';
import { EventBus } from '@shared/event-bus';
import { TitleBarComponent } from '@ui/title-bar.component';

/** Tries the functions of the phone and of the messaging apps, also on a real phone. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="手机功能" />
    <ion-content>
      <section class="cf-card">
        @for (trial of trials; track trial.name) {
          <button type="button" class="cf-row" (click)="run(trial.name, trial.work)">
            <span class="main">{{ trial.name }}</span>
          </button>
        }
      </section>
      <ol class="cf-card padded" aria-label="记录">
        @for (line of log; track $index) {
          <li>{{ line }}</li>
        }
      </ol>
    </ion-content>
  `,
})
export class PhonePage {
  private readonly phone = inject(PhoneShell);
  private readonly push = inject(PushPlugin);
  private readonly network = inject(NetworkState);
  private readonly hotUpdate = inject(HotUpdate);
  private readonly quickActions = inject(QuickActions);
  private readonly links = inject(UniversalLinks);
  private readonly analytics = inject(AnalyticsPlugins);
  private readonly datePicker = inject(NativeDatePicker);
  private readonly alipay = inject(Alipay);
  private readonly browser = inject(InAppBrowserService);
  private readonly wechat = inject(WX_API);
  private readonly dingTalk = inject(DDTALK_API);

  /**
   * Lines are only appended, so the template can track them by index and equal lines may repeat.
   */
  protected readonly log: string[] = [];
  private readonly share = { title: '邀请', desc: '加入企业', link: 'https://example.com/#/join', imgUrl: 'logo.png' };

  /**
   * Each `work` is a function so that nothing touches a service until its button is tapped. The
   * name is both the template's track key and the log prefix, so it must stay unique. Array
   * results are built left to right: the keyboard trial reads `keyboardOpen` after the show call
   * and before the close call.
   */
  protected readonly trials: { name: string; work: () => unknown }[] = [
    { name: '设备', work: () => [this.phone.present, this.phone.os, this.network.type] },
    { name: '键盘', work: () => [this.phone.showKeyboard(), this.phone.keyboardOpen, this.phone.closeKeyboard()] },
    { name: '退出', work: () => this.phone.exitApp() },
    { name: '更新', work: async () => (await this.hotUpdate.fetch('./chcp.json')) && this.hotUpdate.install() },
    { name: '推送编号', work: () => this.push.registrationId() },
    { name: '统计', work: () => this.analytics.trackInAppCenter('trial', { from: 'workshop' }) },
    { name: '选择日期', work: () => this.datePicker.pick({ date: new Date(), mode: 'date' }) },
    { name: '支付宝', work: () => this.alipay.pay('order') },
    { name: '浏览器', work: () => this.browser.open('https://example.com/', 'document.title') },
    {
      name: '微信',
      // The second call starts only once the first has resolved, and a rejection of either logs
      // the whole trial as failed.
      work: async () => [await this.wechat.isInstalled(), await this.wechat.setupSharePrivate(this.share)],
    },
    { name: '微信公开分享', work: () => this.wechat.setupSharePublic(this.share) },
    { name: '微信图片', work: async () => this.wechat.uploadImage({ localId: (await this.wechat.chooseImage())[0] }) },
    { name: '微信接口', work: () => this.wechat.$resolve().then(() => !!this.wechat.$resolved) },
    { name: '钉钉接口', work: () => this.dingTalk.$resolve().then(() => this.dingTalk.$resolved) },
  ];

  /**
   * `inject` works only while the constructor runs synchronously, so the bus and `DestroyRef` are
   * fetched here and not inside the `ready` callback.
   */
  constructor() {
    const events = inject(EventBus);
    for (const topic of [shareSucceeded, shareCanceled]) {
      events.subscribe(topic, (channel) => this.write(`${topic.name} ${channel}`), inject(DestroyRef));
    }
    void this.phone.ready.then(() => {
      this.write('就绪');
      this.phone.on('resume', () => this.write('回到前台'));
      this.phone.on('backbutton', () => {
        // The state is read before `closeKeyboard` runs, so the line tells how things stood when
        // the key was pressed.
        this.write(this.phone.keyboardOpen ? '返回键，键盘打开' : '返回键');
        this.phone.closeKeyboard();
      });
      this.network.onDisconnect(() => this.write(`断网 ${this.network.type}`));
      this.network.onConnect(() => this.write(`联网 ${this.network.type}`));
      // `??` falls back to the outer link only when the one in `extras` is null or undefined; an
      // empty string is kept.
      this.push.onOpened((notice) => this.write(`通知 ${notice.extras?.link ?? notice.link}`));
      this.push.onMessage((notice) => this.write(`消息 ${notice.message ?? notice.content}`));
      this.links.on('cf_app_link', (link) => this.write(`链接 ${link.hash}`));
      this.quickActions.configure([{ type: 'trip', title: '我要出差' }], ({ type }) => this.write(`快捷操作 ${type}`));
    });
  }

  protected async run(name: string, work: () => unknown): Promise<void> {
    try {
      // Awaiting inside the `try` catches both a synchronous throw and a rejected promise. A
      // result of null or undefined becomes an empty string and is logged as `""`, while false
      // survives: when the update trial's fetch gives false, install is skipped and the line reads
      // `更新 false`.
      this.write(`${name} ${JSON.stringify((await work()) ?? '')}`);
    } catch (error) {
      this.write(`${name} 失败 ${error}`);
    }
  }

  private write(line: string): void {
    this.log.push(line);
  }
}
