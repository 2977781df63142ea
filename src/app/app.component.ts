import { Component, DestroyRef, inject } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { C } from '@api/config';
import { networkPage } from '@pages/shell/pages';
import { settings } from '@settings';
import { EventBus } from '@shared/event-bus';
import { ClientUserComponent } from './frames/client-user.component';
import { NeedAuthComponent } from './frames/need-auth.component';
import { NotAuthComponent } from './frames/not-auth.component';
import { isNeedAuth, openFirstPage } from './frames/first-page';
import { Navigation, type OverlayRef, Overlays, PageStackOutlet } from './navigation';
import { CfCarInitService } from './packages/cf-car-init.service';
import { AppUpdateService } from './phone/app-update.service';
import { IncomingLinks } from './phone/incoming-links.service';
import { AnalyticsPlugins } from './platform/analytics-plugins';
import { PhoneShell } from './platform/phone-shell';
import { NetworkService, networkOffline } from './services/network.service';
import { OpenedFor } from './services/opened-for';
import { PushService } from './services/push.service';

/** Chooses the frame (the component around all pages) and handles the phone's events. */
@Component({
  selector: 'app-root',
  imports: [ClientUserComponent, IonApp, NeedAuthComponent, NotAuthComponent, PageStackOutlet],
  template: `
    <ion-app>
      @if (isWorkshop) {
        <page-stack />
      } @else if (openedFor.isInDoubt) {
        <client-user />
      } @else if (isNeedAuth) {
        <need-auth />
      } @else {
        <not-auth />
      }
    </ion-app>
  `,
})
export class AppComponent {
  /**
   * Whether the app started for signed-in users. This chooses the component around all pages, which stays the same
   * after a login or logout.
   */
  readonly isNeedAuth = isNeedAuth();
  /** The developers' trial pages need no frame, except `#/workshop/lines`, which opens real pages of the app. */
  protected readonly isWorkshop = !!C.workshop && /^#\/workshop(?!\/lines)/.test(location.hash);

  protected readonly openedFor = inject(OpenedFor);
  private readonly phone = inject(PhoneShell);
  private readonly navigation = inject(Navigation);
  private readonly overlays = inject(Overlays);
  private readonly network = inject(NetworkService);
  private readonly push = inject(PushService);
  private readonly links = inject(IncomingLinks);
  private readonly updates = inject(AppUpdateService);
  private readonly analytics = inject(AnalyticsPlugins);
  private readonly carPackage = inject(CfCarInitService);
  private exitPrompt?: OverlayRef;
  private noNetwork?: OverlayRef;

  constructor() {
    // Removes the dark background of the splash screen.
    document.body.style.background = '';
    // A `code` in the address means that the user comes from a messaging client's login page, whose title is still
    // shown.
    if (new URLSearchParams(location.search).get('code')) document.title = '澄帆商旅';
    inject(EventBus).subscribe(networkOffline, () => this.showNoNetwork(), inject(DestroyRef));
    if (this.isWorkshop) void openFirstPage();
    else this.initializeApp();
  }

  initializeApp(): void {
    void this.carPackage.registerConfig();
    this.phone.on('resume', () => this.onFront());
    void this.phone.ready.then(() => {
      void this.push.initJPush();
      this.network.initializeNetworkEvents();
      this.phone.on('backbutton', () => this.goBack());
      this.onFront();
      this.registryAnalazy();
    });
    this.links.registeJPushLinkListener();
    void this.links.registeThreeTouch();
  }

  registryAnalazy(): void {
    if (!this.analytics.startPushAnalytics()) console.warn('没有找到JAnalytics,无法进行数据统计');
  }

  // Nothing in the app uses this yet.
  /** Opens the installed app for visitors who use a phone's browser. */
  showUseAppOpenLink(): void {
    const inBrowser = !this.phone.present && /android|iphone|ipad|ipod/i.test(navigator.userAgent);
    if (inBrowser) setTimeout(() => (location.href = settings.phoneApp.address), 300);
  }

  /** Called after the start, and whenever the user returns from another app. */
  private onFront(): void {
    this.links.registeUniversalLink();
    void this.updates.appUpdate();
  }

  private goBack(): void {
    if (this.navigation.goBack() || this.exitPrompt) return;
    this.exitPrompt = this.overlays.actionSheet({
      title: '确定要退出吗？',
      buttons: [
        { text: '确定', handler: () => this.phone.exitApp() },
        { text: '取消', role: 'cancel' },
      ],
    });
    void this.exitPrompt.closed.then(() => (this.exitPrompt = undefined));
  }

  /**
   * The user can close a `NetworkPage` once the phone has been online again, so each lost connection needs a new page.
   */
  private showNoNetwork(): void {
    void this.noNetwork?.close();
    this.noNetwork = this.overlays.modal(networkPage, undefined, { outlivesPages: true });
  }
}
