/**
 * The global objects of the phone shell and its plugins. Only the classes in this folder may read them. In a browser,
 * the shell's objects and members are undefined, and on a phone, single plugins may be missing.
 */
interface ShellGlobals {
  cordova?: {
    ThemeableBrowser?: { open(address: string, target: string, options: object): BrowserWindow };
    plugins?: {
      alipay?: { payment(order: string, done: Done<AlipayResult>, fail: Done<AlipayResult | undefined>): void };
    };
  };
  /** Undefined until the shell is ready. */
  device?: { platform: string };
  plugins?: {
    datePicker?: { show(options: object, done: Done<Date | undefined>, fail: Done): void };
    jPushPlugin?: {
      init(): void;
      setDebugMode(on: boolean): void;
      getRegistrationID(done: Done<string>): void;
      setApplicationIconBadgeNumber(count: number): void;
      clearAllNotification(): void;
    };
  };
  /** Browsers have a global object with the same name, but without these members. */
  Keyboard?: { isVisible?: boolean; show?(): void; hide?(): void };
  StatusBar?: { backgroundColorByHexString(color: string): void };
  chcp?: {
    fetchUpdate(done: (error: unknown, data: unknown) => void, options: Record<string, string>): void;
    installUpdate(done: (error: unknown) => void): void;
  };
  universalLinks?: {
    subscribe(event: string, handler: (link: AppLink) => void): void;
    unsubscribe(event: string): void;
  };
  ThreeDeeTouch?: {
    isAvailable(done: Done<boolean>): void;
    watchForceTouches(handler: (touch: unknown) => void): void;
    configureQuickActions(actions: readonly QuickAction[]): void;
    onHomeIconPressed?: (action: QuickAction) => void;
  };
  JAnalytics?: { init(): void };
  AppCenter?: {
    Analytics?: {
      isEnabled(done: Done<boolean>, fail: Done): void;
      setEnabled(on: boolean, done: Done<void>, fail: Done): void;
      trackEvent(name: string, properties: object, done: Done<void>, fail: Done): void;
    };
  };
  Wechat?: {
    Scene: { SESSION: number; TIMELINE: number };
    Type: { WEBPAGE: number };
    isInstalled(done: Done<boolean>, fail: Done): void;
    share(message: object, done: Done<void>, fail: Done): void;
  };
  navigator: {
    app?: { exitApp(): void };
    connection?: { type?: string };
  };
}

export interface AlipayResult {
  resultStatus?: string | number;
}

type Done<T = unknown> = (answer: T) => void;

interface BrowserWindow {
  addEventListener(event: string, handler: () => void): void;
  executeScript(script: { code: string }): void;
}

/** A web address that has opened the app. */
export interface AppLink {
  url: string;
  /** The fragment, without its "#". */
  hash: string;
}

/** An entry of the menu that opens after a long press on the app's icon. */
export interface QuickAction {
  type: string;
  title: string;
  iconType?: string;
}

export const shell = window as unknown as ShellGlobals;
