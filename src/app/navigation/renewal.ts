import { DestroyRef, Injectable, NgZone, inject } from '@angular/core';
import { PhoneShell } from '@app/platform/phone-shell';
import { NotRenewed, setRenewal } from '@shared/app-file';
import { EventBus } from '@shared/event-bus';
import { storedLogin } from '@shared/login-keys';
import { identityChanged } from '@shared/login-topics';
import { withTimeout } from '@shared/timeouts';
import { storedRecord } from '@shared/stored-key';
import { Work, mayOpen } from '@shared/work';
import { AppNavigation } from './app-navigation';
import { Overlays } from './overlays';
import { type PlacedPage, pageAround } from './placed-page';

/** Where the user continues after the app was reloaded. */
export interface Resumption {
  /** The name of the selected tab's first page. */
  tab?: string;
  page?: string;
  params?: unknown;
}

const storedResumption = storedRecord<Resumption>('resumption', 'person', 'session');

/** Milliseconds after a reload in which the app doesn't reload again, because a second reload wouldn't help, either. */
const reloadPause = 60_000;

/**
 * Reloads the app if one of its files can't be loaded, usually because there is a new version. If the user would lose
 * input, the app asks first. After the reload, the user continues where they were.
 */
@Injectable({ providedIn: 'root' })
export class Renewal {
  /** Only set if this class has reloaded the app. */
  readonly resumption = storedResumption.get();

  private readonly navigation = inject(AppNavigation);
  private readonly overlays = inject(Overlays);
  /**
   * For each page, how many orders or the like it had sent when the user last changed its input. If it has sent more
   * since, the app can reload without asking the user.
   */
  private readonly filledIn = new WeakMap<PlacedPage, number>();
  private underWay?: Promise<void>;
  private wanted?: PlacedPage;

  constructor() {
    storedResumption.remove();
    // The files of an installed app are on the phone, so a reload would find no newer ones.
    if (inject(PhoneShell).present) return;
    inject(NgZone).runOutsideAngular(() => {
      addEventListener('input', ({ target }) => this.noteEntry(target as Element), true);
      for (const dialog of ['ionModal', 'ionPopover'])
        addEventListener(`${dialog}WillDismiss`, (event) => this.noteChoice(event as CustomEvent));
    });
    inject(EventBus).subscribe(identityChanged, () => this.forgetLogin(), inject(DestroyRef));
    setRenewal((wanted, isNewer) => this.renew(wanted as PlacedPage | undefined, isNewer));
  }

  /**
   * Several missing files cause only one reload. `wanted` is the page whose code is missing. Undefined if the missing
   * code belongs to something else, such as a dialog.
   */
  private renew(wanted: PlacedPage | undefined, isNewer: boolean): Promise<void> {
    // If only a dialog's file is missing, don't reload the app during an order.
    if (!wanted && this.navigation.blocksLeaving) return Promise.resolve();
    this.wanted = wanted ?? this.wanted;
    return (this.underWay ??= this.loadAnew(isNewer).finally(() => (this.wanted = this.underWay = undefined)));
  }

  private async loadAnew(isNewer: boolean): Promise<void> {
    if (this.resumption && performance.now() < reloadPause) return;
    if (this.wanted?.isGone || Work.current?.isSilent) return;
    if (this.hasEntries && !(await this.isAgreed(isNewer))) throw new NotRenewed();
    storedResumption.set(this.whereToGoOn(this.wanted));
    location.reload();
    await withTimeout(new Promise(() => {}));
  }

  private isAgreed(isNewer: boolean): Promise<boolean> {
    const [title, action] = isNewer ? ['应用有新版本', '更新'] : ['页面加载失败', '重新加载'];
    const message = `${action}后才能继续，已填写的内容需重填。`;
    return new Promise((resolve) => {
      const agree = () => {
        resolve(true);
        // False keeps the alert open. Closing it would make the browser go back in its history, which stops the reload.
        return false;
      };
      const { opened, closed } = this.overlays.alert({
        title,
        message,
        outlivesLogin: true,
        backdropDismiss: false,
        buttons: [
          { text: '稍后', role: 'cancel' },
          { text: action, handler: agree },
        ],
      });
      // The alert's own file may be missing, too. Then the browser's dialog asks the user.
      void opened.then((isOpen) => isOpen || resolve(mayOpen() && confirm(`${title}，${message}`)));
      void closed.then(() => resolve(false));
    });
  }

  /** If the parameters of a page can't be stored, the page below it opens after the reload. */
  private whereToGoOn(wanted: PlacedPage | undefined): Resumption {
    // Without a login, there are no tabs to reopen, only a page for registering or resetting the password.
    if (!storedLogin.get()) return isPlain(wanted?.params) ? { page: wanted?.handle.name, params: wanted?.params } : {};
    const { rootStack, linkStack } = this.navigation;
    const isTab = !!wanted?.stack.holder && !wanted.stack.pages.length;
    const tab = isTab ? wanted : rootStack.pages[0]?.selected?.pages[0];
    const page = [wanted, ...[...linkStack.pages].reverse()].find(
      (each) => each && (each.sent.size || isPlain(each.params)),
    );
    // Don't reopen a form that has already sent an order: the user might order twice.
    const isAbove = page && !page.sent.size && page !== tab && page !== rootStack.pages[0];
    return { tab: tab?.handle.name, ...(isAbove && { page: page.handle.name, params: page.params }) };
  }

  private get hasEntries(): boolean {
    return [...document.querySelectorAll('[data-page]')].some((element) => {
      const page = pageAround(element)!;
      const sentBefore = this.filledIn.get(page);
      if (page.isGone || sentBefore === undefined || sentBefore < page.sent.size) return false;
      // Pages without text fields count as search forms. Once the search has led to an order, the choices in the form
      // aren't needed any more.
      const isSearch = !page.wasInterrupted && !element.querySelector('input, textarea');
      return !isSearch || !page.stack.pages.slice(page.index + 1).some(({ sent }) => sent.size);
    });
  }

  private noteEntry(field: Element): void {
    const page = pageAround(field);
    if (page && !field.matches('[type=search]')) this.filledIn.set(page, page.sent.size);
  }

  /**
   * If the page below a dialog has an unsent form, a choice in the dialog counts as input that a reload would discard.
   * Choices in the filter of a list don't count, because the user can quickly repeat them.
   */
  private noteChoice({ detail }: CustomEvent<{ data?: unknown }>): void {
    const { top } = this.navigation.linkStack;
    if (detail.data !== undefined && !top?.sent.size && top?.element?.querySelector('.cf-field'))
      this.filledIn.set(top, 0);
  }

  /** After a login, the input on the login page isn't needed any more. */
  private forgetLogin(): void {
    const { top } = this.navigation.linkStack;
    if (top && storedLogin.get()) this.filledIn.delete(top);
  }
}

/** Whether a value can be stored as JSON and read back unchanged. */
function isPlain(value: unknown): boolean {
  if (typeof value !== 'object' || !value) return typeof value !== 'function';
  return [Object, Array].includes(value.constructor as never) && Object.values(value).every(isPlain);
}
