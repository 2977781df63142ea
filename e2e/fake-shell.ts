import { type Page } from '@playwright/test';

/** Like the plugins, the phone calls one of two callbacks. */
interface Answer {
  value?: unknown;
  failure?: unknown;
}

/**
 * A fake phone on which the app is installed. It replaces the script of the phone shell, which provides the bridge and
 * the plugins. The test does what the phone and its user do:
 *
 *   const phone = await FakeShell.install(page);
 *   await page.goto(server.url);
 *   await phone.pressBack();
 *   expect(phone.callsOf('exitApp')).toHaveLength(1);
 *
 * Install it before the page opens. It also works after a reload.
 */
export class FakeShell {
  readonly calls: { name: string; args: unknown[] }[] = [];

  /** The fields below are the phone's answers, which tests can change at any time. */
  registrationId = 'device-1';
  /** Whether a new version of the app's web files is available. */
  updateOffered = false;
  installFailure?: string;
  wechatInstalled = true;
  shareFailure?: string;
  /** Alipay's result code. With "9000", the user has paid, and the server gets a report. */
  payment = '9000';
  /** The date that the user selects in the phone's date picker. Undefined if the user cancels. */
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

  async resume(): Promise<void> {
    await this.emit('pause');
    await this.emit('resume');
  }

  /** The user taps a push notification. */
  tapNotice(link: string): Promise<void> {
    return this.emit('jpush.openNotification', this.os === 'Android' ? { extras: { link } } : { link });
  }

  /** A push message that the phone passes to the app without showing a notification. */
  sendMessage(text: string): Promise<void> {
    return this.emit('jpush.receiveMessage', this.os === 'Android' ? { message: text } : { content: text });
  }

  /** The user taps a web link that the phone opens in the app. */
  openLink(url: string, event = 'cf_app_link'): Promise<void> {
    return this.page.evaluate((link) => window.phone.openLink(link), { event, url, hash: new URL(url).hash.slice(1) });
  }

  /** The user selects an entry in the menu of the app's icon. */
  pickQuickAction(type: string): Promise<void> {
    return this.page.evaluate((action) => window.phone.pickQuickAction(action), type);
  }

  async loseNetwork(): Promise<void> {
    // A phone stores the app's own files, so they load without a network.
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

  /** Simulates that a page has loaded in the browser window above the app. */
  finishLoading(): Promise<void> {
    return this.page.evaluate(() => window.phone.finishLoading());
  }

  private emit(event: string, data: object = {}): Promise<void> {
    return this.page.evaluate(([name, fields]) => window.phone.emit(name, fields), [event, data] as const);
  }

  private async answer(name: string, args: unknown[]): Promise<Answer> {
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
        return this.payInAlipay(args[0] as string);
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

  /** Alipay refuses orders that the payment service doesn't know or has closed. */
  private async payInAlipay(order: string): Promise<Answer> {
    if (this.payment !== '9000') return { failure: { resultStatus: this.payment } };
    const report = await this.page.request.post(new URL('/_control/alipay', this.page.url()).href, { data: { order } });
    return { value: { resultStatus: (await report.json()).data ? '9000' : '4000' } };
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
    askPhone(name: string, args: unknown[]): Promise<Answer>;
    Zone?: { root: { run<T>(work: () => T): T } };
  }
}

/** Runs in the page, like the phone shell's script, so it can't use anything else from this file. */
function bridge(os: string) {
  type Call = (...args: never[]) => void;
  type Done = ((answer?: unknown) => void) | undefined;

  // A real phone runs callbacks outside the app's zones (zone.js), so this code runs in the root zone.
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

  // The phone shell, not the browser, calls these listeners. After `deviceready`, it calls new listeners for this event
  // at once.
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
    // The plugin for files replaces the browser's `File` constructor.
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

  // The bridge exists at once, but the plugins come a little later.
  setTimeout(() => {
    Object.assign(window, plugins);
    Object.assign(navigator, { app: { exitApp: tell('exitApp') } });
    Object.defineProperty(navigator, 'connection', { value: connection, configurable: true });
    ready = true;
    emit('deviceready', {});
  });
}
