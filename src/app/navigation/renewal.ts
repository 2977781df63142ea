import { DestroyRef, Injectable, NgZone, inject } from '@angular/core';
import { PhoneShell } from '@app/platform/phone-shell';
import { NotRenewed, setRenewal } from '@shared/app-file';
import { EventBus } from '@shared/event-bus';
import { storedLogin } from '@shared/login-keys';
import { identityChanged } from '@shared/login-topics';
import { inTime } from '@shared/patience';
import { storedRecord } from '@shared/stored-key';
import { Work, mayOpen } from '@shared/work';
import { AppNavigation } from './app-navigation';
import { Overlays } from './overlays';
import { type PlacedPage, pageAround } from './placed-page';

/** Where the app goes on once it was loaded anew. */
export interface Resumption {
  /** The name of the selected tab's first page. */
  tab?: string;
  page?: string;
  params?: unknown;
}

const storedResumption = storedRecord<Resumption>('resumption', 'person', 'session');

/** Milliseconds after a renewal within which another one would be in vain. */
const effect = 60_000;

/**
 * Loads the app anew where a file of it is gone from the web server: by itself where the user loses nothing, else once
 * they agree. Then it leads them on.
 */
@Injectable({ providedIn: 'root' })
export class Renewal {
  /** Only for the first start after a renewal. */
  readonly resumption = storedResumption.get();

  private readonly navigation = inject(AppNavigation);
  private readonly overlays = inject(Overlays);
  /** The pages on which something was typed or chosen, with how much had been sent from there by then. */
  private readonly filledIn = new WeakMap<PlacedPage, number>();
  private underWay?: Promise<void>;
  private wanted?: PlacedPage;

  constructor() {
    storedResumption.remove();
    // The files of an installed app are on the phone.
    if (inject(PhoneShell).present) return;
    inject(NgZone).runOutsideAngular(() => {
      addEventListener('input', ({ target }) => this.noteEntry(target as Element), true);
      for (const dialog of ['ionModal', 'ionPopover'])
        addEventListener(`${dialog}WillDismiss`, (event) => this.noteChoice(event as CustomEvent));
    });
    inject(EventBus).subscribe(identityChanged, () => this.forgetLogin(), inject(DestroyRef));
    setRenewal((wanted, isNewer) => this.renew(wanted as PlacedPage | undefined, isNewer));
  }

  /** Several files may be missed at once. The page that is wanted counts, whoever was first. */
  private renew(wanted: PlacedPage | undefined, isNewer: boolean): Promise<void> {
    // What nobody may leave may be waiting for that file. It goes on without, to a page that is wanted.
    if (!wanted && this.navigation.isBound) return Promise.resolve();
    this.wanted = wanted ?? this.wanted;
    return (this.underWay ??= this.loadAnew(isNewer).finally(() => (this.wanted = this.underWay = undefined)));
  }

  private async loadAnew(isNewer: boolean): Promise<void> {
    if (this.resumption && performance.now() < effect) return;
    if (this.wanted?.isGone || Work.current?.isSilent) return;
    if (this.hasEntries && !(await this.isAgreed(isNewer))) throw new NotRenewed();
    storedResumption.set(this.whereToGoOn(this.wanted));
    location.reload();
    await inTime(new Promise(() => {}));
  }

  private isAgreed(isNewer: boolean): Promise<boolean> {
    const [title, action] = isNewer ? ['应用有新版本', '更新'] : ['页面加载失败', '重新加载'];
    const message = `${action}后才能继续，已填写的内容需重填。`;
    return new Promise((resolve) => {
      const agree = () => {
        resolve(true);
        // Its end would move the browser's history, which stops the start.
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
      // The file of the alert may be gone, too.
      void opened.then((isOpen) => isOpen || resolve(mayOpen() && confirm(`${title}，${message}`)));
      void closed.then(() => resolve(false));
    });
  }

  /** A page whose parameters can't be stored has to be opened again from the one below it. */
  private whereToGoOn(wanted: PlacedPage | undefined): Resumption {
    // Whoever is not signed in wants to register, or has forgotten the password.
    if (!storedLogin.get()) return isPlain(wanted?.params) ? { page: wanted?.handle.name, params: wanted?.params } : {};
    const { rootStack, linkStack } = this.navigation;
    const isTab = !!wanted?.stack.holder && !wanted.stack.pages.length;
    const tab = isTab ? wanted : rootStack.pages[0]?.selected?.pages[0];
    const page = [wanted, ...[...linkStack.pages].reverse()].find(
      (each) => each && (each.sent.size || isPlain(each.params)),
    );
    // A form might order once more what was ordered with it.
    const isAbove = page && !page.sent.size && page !== tab && page !== rootStack.pages[0];
    return { tab: tab?.handle.name, ...(isAbove && { page: page.handle.name, params: page.params }) };
  }

  private get hasEntries(): boolean {
    return [...document.querySelectorAll('[data-page]')].some((element) => {
      const page = pageAround(element)!;
      const sentBefore = this.filledIn.get(page);
      if (page.isGone || sentBefore === undefined || sentBefore < page.sent.size) return false;
      // A search, in which everything is chosen, has served its purpose once it has led on to an order.
      const isSearch = !page.wasInterrupted && !element.querySelector('input, textarea');
      return !isSearch || !page.stack.pages.slice(page.index + 1).some(({ sent }) => sent.size);
    });
  }

  private noteEntry(field: Element): void {
    const page = pageAround(field);
    if (page && !field.matches('[type=search]')) this.filledIn.set(page, page.sent.size);
  }

  /** A choice made in a dialog, for a form that was not sent yet. That of a filter, for a list, is soon made again. */
  private noteChoice({ detail }: CustomEvent<{ data?: unknown }>): void {
    const { top } = this.navigation.linkStack;
    if (detail.data !== undefined && !top?.sent.size && top?.element?.querySelector('.cf-field'))
      this.filledIn.set(top, 0);
  }

  /** What was typed to log in has served its purpose. */
  private forgetLogin(): void {
    const { top } = this.navigation.linkStack;
    if (top && storedLogin.get()) this.filledIn.delete(top);
  }
}

/** Whether a value comes out of the store as it went in. */
function isPlain(value: unknown): boolean {
  if (typeof value !== 'object' || !value) return typeof value !== 'function';
  return [Object, Array].includes(value.constructor as never) && Object.values(value).every(isPlain);
}
