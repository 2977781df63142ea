import { type Page } from '@playwright/test';

/**
 * The phone that the app is installed on, for browser tests: it takes the place of the phone shell's own
 * script, which brings the bridge and the plugins, and the test plays the phone.
 *
 *     const phone = await FakeShell.install(page);
 *     await page.goto(server.url);
 *     await phone.pressBack();
 *     expect(phone.callsOf('exitApp')).toHaveLength(1);
 *
 * It outlives reloads of the page. Install it before the page opens.
 */
export class FakeShell {
  /** What the app asked the phone to do, in order. */
  readonly calls: { name: string; args: unknown[] }[] = [];

  /** What the phone answers; change it at any time. */
  registrationId = 'device-1';
  /** Whether newer web files are there to be fetched. */
  updateOffered = false;
  installFailure?: string;
  wechatInstalled = true;
  shareFailure?: string;
  /** What comes of a payment in Alipay. "9000" is paid, and is reported to the server. */
  payment = '9000';
  /** What the user picks on the phone's date wheel; nothing means that the user gives up. */
  pickedDate?: Date;
  appCenterEnabled = true;

  private constructor(
    private readonly page: Page,
    private readonly os: 'Android' | 'iOS',
  ) {}

  static async install(page: Page, os: 'Android' | 'iOS' = 'Android'): Promise<FakeShell> {
    const phone = new FakeShell(page, os);
    await page.exposeFunction('askPhone', (name: string, args: unknown[]) => phone.answer(name, args));
    await page.route('**/cordova.js', (route) =>
      route.fulfill({ contentType: 'text/javascript', body: `(${bridge})(${JSON.stringify(os)})` }),
    );
    return phone;
  }

  callsOf(name: string): unknown[][] {
    return this.calls.filter((call) => call.name === name).map((call) => call.args);
  }

  pressBack(): Promise<void> {
    return this.emit('backbutton');
  }

  /** Puts the app into the background and back in front. */
  async resume(): Promise<void> {
    await this.emit('pause');
    await this.emit('resume');
  }

  /** The user taps a notification of the push service. */
  tapNotice(link: string): Promise<void> {
    return this.emit('jpush.openNotification', this.os === 'Android' ? { extras: { link } } : { link });
  }

  /** A message for the app itself arrives through the push service. */
  sendMessage(text: string): Promise<void> {
    return this.emit('jpush.receiveMessage', this.os === 'Android' ? { message: text } : { content: text });
  }

  /** The user taps a web address that the phone opens with the app. */
  openLink(url: string, event = 'cf_app_link'): Promise<void> {
    return this.page.evaluate((link) => window.phone.openLink(link), { event, url, hash: new URL(url).hash.slice(1) });
  }

  /** The user picks an entry of the menu behind the app's icon. */
  pickQuickAction(type: string): Promise<void> {
    return this.page.evaluate((action) => window.phone.pickQuickAction(action), type);
  }

  async loseNetwork(): Promise<void> {
    // The app's own files lie on the phone.
    await this.page.route(/\.(js|css|svg)$/, async (route) => {
      const file = await fetch(route.request().url());
      const contentType = file.headers.get('content-type') ?? undefined;
      await route.fulfill({ contentType, body: Buffer.from(await file.arrayBuffer()) });
    });
    await this.page.context().setOffline(true);
    await this.page.evaluate(() => window.phone.setNetwork('none'));
  }

  async regainNetwork(): Promise<void> {
    await this.page.context().setOffline(false);
    await this.page.evaluate(() => window.phone.setNetwork('wifi'));
  }

  openKeyboard(): Promise<void> {
    return this.page.evaluate(() => window.phone.openKeyboard());
  }

  /** A page finishes loading in the window that the app opened above itself. */
  finishLoading(): Promise<void> {
    return this.page.evaluate(() => window.phone.finishLoading());
  }

  private emit(event: string, data: object = {}): Promise<void> {
    return this.page.evaluate(([name, fields]) => window.phone.emit(name, fields), [event, data] as const);
  }

  /** The native side of a plugin call: what it gives back, or the reason why it fails. */
  private async answer(name: string, args: unknown[]): Promise<{ value?: unknown; failure?: unknown }> {
    this.calls.push({ name, args });
    switch (name) {
      case 'getRegistrationID':
        return { value: this.registrationId };
      case 'fetchUpdate':
        return this.updateOffered ? {} : { failure: { code: 2, description: 'Nothing to update' } };
      case 'installUpdate':
        if (this.installFailure) return { failure: { code: -1, description: this.installFailure } };
        this.updateOffered = false;
        return {};
      case 'isInstalled':
        return { value: this.wechatInstalled };
      case 'share':
        return this.shareFailure ? { failure: this.shareFailure } : {};
      case 'payment':
        return { value: { resultStatus: await this.payInAlipay(args[0] as string) } };
      case 'pickDate':
        return { value: this.pickedDate?.toISOString() };
      case 'isEnabled':
        return { value: this.appCenterEnabled };
      case 'setEnabled':
        this.appCenterEnabled = args[0] as boolean;
        return {};
      default:
        return {};
    }
  }

  /** Alipay takes no money for an order that the pay service does not know, or has closed. */
  private async payInAlipay(order: string): Promise<string> {
    if (this.payment !== '9000') return this.payment;
    const report = await this.page.request.post(new URL('/_control/alipay', this.page.url()).href, { data: { order } });
    return (await report.json()).data ? '9000' : '4000';
  }
}

interface PhoneInPage {
  emit(name: string, fields: object): void;
  openLink(link: { event: string; url: string; hash: string }): void;
  pickQuickAction(type: string): void;
  setNetwork(type: string): void;
  openKeyboard(): void;
  finishLoading(): void;
}

declare global {
  interface Window {
    phone: PhoneInPage;
    askPhone(name: string, args: unknown[]): Promise<{ value?: unknown; failure?: unknown }>;
    Zone?: { root: { run<T>(work: () => T): T } };
  }
}

/** Runs in the page, as the shell's script does: it may use nothing of this file. */
function bridge(os: string) {
  type Call = (...args: never[]) => void;
  type Done = ((answer?: unknown) => void) | undefined;

  // The phone calls from outside of whatever the app had running when it asked.
  const ask = (name: string, args: unknown[], done?: Done, fail?: Done) => {
    const plain = JSON.parse(JSON.stringify(args));
    const call = async () => {
      const { value, failure } = await window.askPhone(name, plain);
      setTimeout(() => (failure ? fail?.(failure) : done?.(value)));
    };
    void (window.Zone ? window.Zone.root.run(call) : call());
  };
  const tell =
    (name: string) =>
    (...args: unknown[]) =>
      ask(name, args);

  // These events have handlers of their own. The first is still delivered to those who come late.
  const handlers: Record<string, ((event: Event) => void)[]> = {
    deviceready: [],
    pause: [],
    resume: [],
    backbutton: [],
  };
  let ready = false;
  const { addEventListener, removeEventListener } = document;
  document.addEventListener = (name: string, handler: never, options?: never) => {
    if (!handlers[name]) addEventListener.call(document, name, handler, options);
    else if (name === 'deviceready' && ready) (handler as Call)(new Event(name) as never);
    else if (!handlers[name].includes(handler)) handlers[name].push(handler);
  };
  document.removeEventListener = (name: string, handler: never, options?: never) => {
    if (handlers[name]) handlers[name] = handlers[name].filter((each) => each !== handler);
    else removeEventListener.call(document, name, handler, options);
  };
  const emit = (name: string, fields: object) => {
    const event = Object.assign(new Event(name), fields);
    if (handlers[name]) for (const handler of [...handlers[name]]) handler(event);
    else document.dispatchEvent(event);
  };

  const linkHandlers: Record<string, (link: object) => void> = {};
  let pendingLinks: { event: string; url: string; hash: string }[] = [];
  const deliverLinks = () => {
    const links = pendingLinks;
    pendingLinks = [];
    for (const link of links) {
      if (linkHandlers[link.event]) linkHandlers[link.event](link);
      else pendingLinks.push(link);
    }
  };

  let loadStops: (() => void)[] = [];
  const browser = {
    open(...args: unknown[]) {
      loadStops = [];
      ask('openBrowser', args);
      return {
        addEventListener: (event: string, handler: () => void) => event === 'loadstop' && loadStops.push(handler),
        executeScript: tell('executeScript'),
      };
    },
  };

  const keyboard = {
    isVisible: false,
    show: () => keyboard.turn(true),
    hide: () => keyboard.turn(false),
    turn(isVisible: boolean): void {
      keyboard.isVisible = isVisible;
      dispatchEvent(new Event(isVisible ? 'keyboardDidShow' : 'keyboardDidHide'));
    },
  };

  const quickActions = {
    onHomeIconPressed: undefined as ((action: object) => void) | undefined,
    isAvailable: (done: Done) => ask('isAvailable', [], () => done?.(true)),
    watchForceTouches: () => {},
    configureQuickActions: tell('configureQuickActions'),
  };

  const connection = { type: 'wifi' };

  const plugins = {
    device: { platform: os },
    plugins: {
      datePicker: {
        show: (options: object, done: Done, fail: Done) =>
          ask('pickDate', [options], (date) => done?.(date && new Date(date as string)), fail),
      },
      jPushPlugin: {
        init: tell('initPush'),
        setDebugMode: tell('setDebugMode'),
        getRegistrationID: (done: Done) => ask('getRegistrationID', [], done),
        setApplicationIconBadgeNumber: tell('setBadge'),
        clearAllNotification: tell('clearNotices'),
      },
    },
    Keyboard: keyboard,
    StatusBar: { backgroundColorByHexString: tell('colourStatusBar') },
    chcp: {
      fetchUpdate: (done: (error: unknown, data?: unknown) => void, options: object) =>
        ask('fetchUpdate', [options], () => done(null, {}), done),
      installUpdate: (done: (error: unknown) => void) =>
        ask(
          'installUpdate',
          [],
          () => {
            done(null);
            location.reload();
          },
          done,
        ),
    },
    universalLinks: {
      subscribe(event: string, handler: (link: object) => void) {
        linkHandlers[event] = handler;
        setTimeout(deliverLinks);
      },
      unsubscribe: (event: string) => delete linkHandlers[event],
    },
    ThreeDeeTouch: quickActions,
    JAnalytics: { init: tell('initAnalytics') },
    AppCenter: {
      Analytics: {
        isEnabled: (done: Done, fail: Done) => ask('isEnabled', [], done, fail),
        setEnabled: (on: boolean, done: Done, fail: Done) => ask('setEnabled', [on], done, fail),
        trackEvent: (name: string, fields: object, done: Done, fail: Done) => ask('track', [name, fields], done, fail),
      },
    },
    Wechat: {
      Scene: { SESSION: 0, TIMELINE: 1 },
      Type: { WEBPAGE: 7 },
      isInstalled: (done: Done, fail: Done) => ask('isInstalled', [], done, fail),
      share: (message: object, done: Done, fail: Done) => ask('share', [message], done, fail),
    },
    // The plugin for files puts a constructor of its own in the place of the browser's.
    File: function File(this: object, name: string, localURL: string) {
      Object.assign(this, { name, localURL });
    },
  };

  const cordova = {
    ThemeableBrowser: browser,
    plugins: {
      alipay: { payment: (order: string, done: Done, fail: Done) => ask('payment', [order], done, fail) },
    },
  };

  const phone: PhoneInPage = {
    emit,
    openLink(link) {
      pendingLinks.push(link);
      deliverLinks();
    },
    pickQuickAction: (type) => quickActions.onHomeIconPressed?.({ type, title: '' }),
    setNetwork(type) {
      connection.type = type;
      emit(type === 'none' ? 'offline' : 'online', {});
    },
    openKeyboard: () => void keyboard.show(),
    finishLoading: () => loadStops.forEach((handler) => handler()),
  };
  Object.assign(window, { cordova, phone });

  // The bridge is there at once, the plugins a little later.
  setTimeout(() => {
    Object.assign(window, plugins);
    Object.assign(navigator, { app: { exitApp: tell('exitApp') } });
    Object.defineProperty(navigator, 'connection', { value: connection, configurable: true });
    ready = true;
    emit('deviceready', {});
  });
}
