import { Injectable, inject } from '@angular/core';
import { isSignedIn } from '@api/signature';
import { Navigation } from '@app/navigation';
import { type AppLink, QuickActions, UniversalLinks } from '@app/platform/app-links';
import { PhoneShell } from '@app/platform/phone-shell';
import { loginPage } from '@pages/login/pages';
import { settings } from '@settings';
import { errorText } from '@shared/error-text';
import { openDeepLink, resolveDeepLink } from '../services/deep-links';
import { LoginPrompt } from '../services/login-prompt';
import { openNotifyLink } from '../services/push.service';

const shortLink = new RegExp(`https://\\w+${settings.shortLinkDomain.replaceAll('.', '\\.')}/s/\\w+`);

const quickActions = [
  { type: 'createTripApprove', title: '我要出差', iconType: 'Compose', path: '/trip/create' },
  { type: 'waitMyApprove', title: '我的行程', iconType: 'Alarm', path: '/trip/trip-list/1' },
];

/** Opens pages for web links, notifications and the menu of the app's icon. */
@Injectable({ providedIn: 'root' })
export class IncomingLinks {
  private readonly phone = inject(PhoneShell);
  private readonly universalLinks = inject(UniversalLinks);
  private readonly quickActions = inject(QuickActions);
  private readonly navigation = inject(Navigation);
  private readonly prompt = inject(LoginPrompt);

  /** If the page needs a login and nobody is signed in, it opens after the login. */
  async gotoLink(path?: string): Promise<void> {
    const needsLogin = !path?.includes('login/') && !!resolveDeepLink(path).component;
    const isInside = () => isSignedIn() && this.navigation.rootStack.top?.handle !== loginPage;
    const mustWait = () => needsLogin && !isInside();
    // While the page was loading, the servers may have refused the stored login.
    if (!mustWait() && ((await openDeepLink(path, this.navigation)) || !mustWait())) return;
    this.prompt.link = path;
    this.prompt.open();
  }

  registeJPushLinkListener(): void {
    this.phone.on<CustomEvent<{ link: string }>>(openNotifyLink, ({ detail }) => void this.gotoLink(detail.link));
  }

  /** Call this whenever the app comes to the front, to get the web link that has opened it. */
  registeUniversalLink(): void {
    if (!this.universalLinks.available) {
      console.warn('没有找到universalLinks plugin');
      return;
    }
    for (const event of ['cf_app_link', 'cf_app_j']) this.universalLinks.on(event, (link) => void this.follow(link));
  }

  async registeThreeTouch(): Promise<void> {
    await this.phone.ready;
    if (!this.quickActions.available) return;
    if (!(await this.quickActions.isSupported())) console.warn('not support 3dTouch!');
    this.quickActions.onForceTouch((touch) => console.log(touch));
    this.quickActions.configure(
      quickActions.map(({ type, title, iconType }) => ({ type, title, iconType })),
      (opened) => {
        const known = quickActions.find(({ type }) => type === opened.type);
        if (known) void this.gotoLink(known.path);
        else console.warn('3dTouch: no match handle ', opened);
      },
    );
  }

  private async follow({ url, hash }: AppLink): Promise<void> {
    const short = shortLink.exec(url)?.[0];
    if (!short) return this.gotoLink(hash);
    try {
      // The app's own HTTP client would send the user's login to this server.
      const answer = await fetch(`${short}?redirect=false`, { credentials: 'omit' });
      const { code, data } = (await answer.json()) as { code: number; data?: string };
      if (code === 0) await this.gotoLink(data?.split('#')[1]);
    } catch (error) {
      console.error(errorText(error));
    }
  }
}
