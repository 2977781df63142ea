import {
  ApplicationRef,
  type ComponentRef,
  EnvironmentInjector,
  Injectable,
  Injector,
  NgZone,
  createComponent,
  inject,
  runInInjectionContext,
} from '@angular/core';
import {
  type ActionSheetButton,
  type AlertButton,
  actionSheetController,
  alertController,
  modalController,
  popoverController,
  toastController,
} from '@ionic/core/components';
import { appFile } from '@shared/app-file';
import { withTimeout } from '@shared/timeouts';
import { Work, type Workplace, cancelOthers, registerOpening, mayOpen, pauseTimeout } from '@shared/work';
import { AppNavigation } from './app-navigation';
import { coverPage } from './cover';
import { LiveStack, haveSameValues } from './live-stack';
import { KitOverlay, type OverlayElement, PageOverlay } from './open-overlay';
import {
  type ActionSheetOptions,
  type AlertOptions,
  type ModalOptions,
  ModalRef,
  type OverlayButton,
  type OverlayKind,
  type OverlayRef,
  Overlays,
  type ToastOptions,
} from './overlays';
import { type AnyPageHandle, type PageArgs, type PageHandle } from './page';
import { leaveFocus, takeFocus } from './page-focus';
import { PageStackOutlet } from './page-stack-outlet';
import { PlacedPage, StackEvents } from './placed-page';

/** The elements are loaded after the start, to keep the first download small. */
const elements = {
  actionSheet: { kind: 'other', load: () => import('@ionic/core/components/ion-action-sheet.js') },
  alert: { kind: 'other', load: () => import('@ionic/core/components/ion-alert.js') },
  modal: { kind: 'modal', load: () => import('@ionic/core/components/ion-modal.js') },
  popover: { kind: 'other', load: () => import('@ionic/core/components/ion-popover.js') },
  toast: { kind: 'toast', load: () => import('./toast-element') },
} as const;

type ElementName = keyof typeof elements;
type AnyPageOverlay = Pick<PageOverlay<never>, 'isComing' | 'abandon' | 'close' | 'opener' | 'stack'> & {
  closed: Promise<unknown>;
};

interface WithPage {
  page: AnyPageHandle;
  params: unknown;
  /** Whether the page below stays visible, but can't be used. */
  isDialog: boolean;
  outlivesPages?: boolean;
}

@Injectable({ providedIn: 'root' })
export class AppOverlays extends Overlays {
  private readonly navigation = inject(AppNavigation);
  private readonly news = inject(StackEvents);
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly injector = inject(Injector);
  private readonly zone = inject(NgZone);
  /** Modals and popovers that are open or being opened. The last one is on top. */
  private readonly withPage = new Map<AnyPageOverlay, WithPage>();
  private readonly onScreen = new Set<OverlayElement>();
  /** The alerts and action sheets that pages have opened. */
  private readonly questions = new Set<OverlayRef>();
  /** Dialogs in the templates of pages. Each promise resolves when its dialog closes. */
  private readonly dialogs = new Map<HTMLElement, Promise<void>>();
  private readonly toasts = new Set<OverlayRef>();

  constructor() {
    super();
    this.news.replaced.add((stack) => {
      if (stack === this.navigation.rootStack || stack === this.navigation.linkStack) this.closeModals();
    });
  }

  modal<P, R>(page: PageHandle<P, R>, params: PageArgs<P>[0], options: ModalOptions = {}): OverlayRef<R> {
    const { cover = 'full', height, top, backdropDismiss = true, cssClass = '' } = options;
    const first = this.coming(page, params);
    if (first) return doubleTapResult(first);
    if (!mayOpen()) return notOpened;
    if (cover !== 'full') this.clearToasts();
    const isDialog = cover === 'clear' || cover === 'sheet';
    const modal = this.newPageOverlay<R>({ page, params, isDialog, outlivesPages: options.outlivesPages });
    const outlet = createComponent(PageStackOutlet, {
      environmentInjector: this.environmentInjector,
      elementInjector: this.inside(modal),
    });
    outlet.setInput('stack', modal.stack);
    outlet.instance.reveal = () => {
      const below = this.navigation.activeStack.top?.element;
      const create = async () => {
        const element = await modalController.create({
          component: outlet.location.nativeElement,
          cssClass: [`cover-${cover}`, ...cssClass.split(' ').filter(Boolean)],
          // With a backdrop, Ionic would hide the page behind a `lower` modal from screen readers, although the page's
          // title bar stays usable.
          showBackdrop: cover !== 'lower',
          focusTrap: cover !== 'lower',
          backdropDismiss,
          htmlAttributes: { 'aria-label': options.label ?? headingOf(outlet.location.nativeElement) },
          canDismiss: async () => modal.mayGo(),
        });
        if (height) element.style.setProperty('--height', height);
        if (top) element.style.setProperty('--lower-top', top);
        if (cover === 'lower') {
          coverContent(below, Promise.race([element.onWillDismiss(), modal.closed]));
          // Otherwise, the Tab key couldn't move the focus into the modal from the title bar of the page behind.
          element.removeAttribute('tabindex');
        }
        return element;
      };
      return this.present('modal', modal, create, options.outlivesPages);
    };
    this.application.attachView(outlet.hostView);
    outlet.changeDetectorRef.detectChanges();
    void modal.start(page, params);
    registerOpening(() => modal.isComing && modal.abandon(), Promise.race([modal.opened, modal.closed]));
    void modal.closed.then(() => outlet.destroy());
    return modal;
  }

  popover<P, R>(page: PageHandle<P, R>, params: PageArgs<P>[0], at?: Event): OverlayRef<R> {
    const first = this.coming(page, params);
    if (first) return doubleTapResult(first);
    if (!mayOpen()) return notOpened;
    this.clearToasts();
    const popover = this.newPageOverlay<R>({ page, params, isDialog: true });
    let content: ComponentRef<unknown> | undefined;
    popover.stack.attach({
      environmentInjector: this.environmentInjector,
      injector: this.inside(popover),
      // Pages that open from the popover are added to the stack below the popover.
      stack: this.navigation.activeStack,
      insert: (component) => {
        content = component;
        this.application.attachView(component.hostView);
      },
      show: (component) =>
        this.present('popover', popover, () =>
          popoverController.create({
            component,
            event: at,
            size: 'auto',
            htmlAttributes: { role: 'dialog', 'aria-label': '选项' },
          }),
        ),
    });
    void popover.start(page, params);
    registerOpening(() => popover.isComing && popover.abandon(), Promise.race([popover.opened, popover.closed]));
    void popover.closed.then(() => content?.destroy());
    return popover;
  }

  alert({ title, subTitle, buttons = [], inputs = [], outlivesLogin, ...options }: AlertOptions): OverlayRef {
    if (!mayOpen()) {
      // The user has left the page that opens this alert. So ask no question, and show a plain message as a toast.
      const isQuestion = inputs.length || buttons.some((button) => typeof button !== 'string');
      const message = [title, subTitle, options.message].filter(Boolean).join('：');
      return isQuestion || Work.current?.isSilent ? notOpened : this.toast({ message, duration: 3000 });
    }
    const ownButtons = buttons.map((button) => (typeof button === 'string' ? button : this.button(button)));
    const create = () =>
      alertController.create({
        header: title,
        subHeader: subTitle,
        inputs: inputs as never,
        buttons: ownButtons,
        ...given(options),
      });
    const alert = this.plain('alert', create, outlivesLogin);
    return outlivesLogin ? alert : this.asQuestion(alert);
  }

  actionSheet({ title, buttons, ...options }: ActionSheetOptions): OverlayRef {
    if (!mayOpen()) return notOpened;
    const ownButtons = buttons.map((button) => this.button(button));
    const sheet = this.plain('actionSheet', () =>
      actionSheetController.create({
        header: title,
        // Screen readers announce an action sheet by its title, or else by this label.
        htmlAttributes: title ? undefined : { 'aria-label': '请选择' },
        buttons: ownButtons,
        ...given(options),
      }),
    );
    return this.asQuestion(sheet);
  }

  toast(options: ToastOptions): OverlayRef {
    if (Work.current?.isSilent) return notOpened;
    const toast = new KitOverlay<unknown>();
    const show = () => {
      const isFree = [...this.questions].at(-1)?.closed ?? this.dialogAbove(Work.current);
      if (isFree) return void isFree.then(show);
      this.toasts.add(toast);
      void toast.closed.then(() => this.toasts.delete(toast));
      void this.present('toast', toast, () => toastController.create(given(options)));
    };
    show();
    return toast;
  }

  makeRoomFor(dialog: HTMLElement): () => void {
    this.clearToasts();
    let end!: () => void;
    this.dialogs.set(dialog, new Promise((resolve) => (end = resolve)));
    return () => {
      this.dialogs.delete(dialog);
      end();
    };
  }

  loading(message?: string): OverlayRef {
    const page = Work.current?.place ?? this.navigation.activeStack.top;
    return page instanceof PlacedPage && !Work.current?.isOver ? coverPage(page, message) : notOpened;
  }

  closeAll(): void {
    this.closeModals();
    for (const question of this.questions) void question.close();
  }

  top(kind: OverlayKind): OverlayRef | undefined {
    return this.navigation.topOverlay(kind)?.ref;
  }

  async preload(): Promise<void> {
    await Promise.allSettled(Object.values(elements).map(({ load }) => load()));
  }

  /**
   * Resolves when the dialog above the tapped page has closed. Toasts wait for this, because they would cover the
   * dialog. Undefined if there is no dialog, or if the user has tapped inside it.
   */
  private dialogAbove({ control, from }: Partial<Work> = {}): Promise<unknown> | undefined {
    const drawn = [...this.dialogs].find(([element]) => !element.contains(control ?? null));
    if (drawn) return drawn[1];
    const open = [...this.withPage];
    const own = open.findIndex(([{ stack }]) => from instanceof PlacedPage && from.stack === stack);
    return open.slice(own + 1).find(([, { isDialog }]) => isDialog)?.[0].closed;
  }

  private closeModals(): void {
    for (const [overlay, { outlivesPages }] of this.withPage) if (!outlivesPages) overlay.abandon();
  }

  private asQuestion(overlay: OverlayRef): OverlayRef {
    cancelOthers();
    this.questions.add(overlay);
    void overlay.closed.then(() => this.questions.delete(overlay));
    closeWithPage(Work.current?.place, overlay, () => void overlay.close());
    return overlay;
  }

  private clearToasts(): void {
    for (const toast of this.toasts) void toast.close();
  }

  private plain(name: ElementName, create: () => Promise<OverlayElement>, isOfApp?: boolean): OverlayRef {
    const overlay = new KitOverlay<unknown>();
    Work.current?.noteShown();
    this.clearToasts();
    pauseTimeoutWhileOpen(overlay);
    void this.present(name, overlay, create, isOfApp);
    return overlay;
  }

  private present<R>(
    name: ElementName,
    overlay: KitOverlay<R> | PageOverlay<R>,
    create: () => Promise<OverlayElement>,
    isOfApp?: boolean,
  ): Promise<void> {
    const { kind, load } = elements[name];
    return this.zone.run(async () => {
      const stack = name === 'modal' ? (overlay as PageOverlay<R>).stack : undefined;
      const below = this.navigation.activeStack.top?.element;
      const forget = this.navigation.add({ kind, ref: overlay as OverlayRef, stack, isOfApp });
      try {
        // If the overlay's file is missing, `appFile()` reloads the app. Don't allow that for a toast, for an alert
        // about the app itself, or during an order.
        const isUrgent = isOfApp || kind === 'toast' || this.navigation.blocksLeaving;
        (await withTimeout<{ defineCustomElement(): void }>(isUrgent ? load() : appFile(load))).defineCustomElement();
        const element = await create();
        void element.onWillDismiss().then(forget);
        this.onScreen.add(element);
        void element.onDidDismiss().then(() => this.uncover(element));
        if (below && kind !== 'toast') leaveFocus(below);
        this.hideCovered();
        await overlay.show(element);
      } catch (error) {
        this.news.report(error);
        forget();
        overlay.fail();
      }
    });
  }

  /** Shows the pages to screen readers again. Ionic forgets this if two overlays close at the same time. */
  private uncover(gone: OverlayElement): void {
    this.onScreen.delete(gone);
    this.hideCovered();
    const top = this.navigation.activeStack.top?.element;
    if (top && gone.localName !== 'ion-toast') takeFocus(top);
    if ([...this.onScreen].some(covers)) return;
    document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
    document.body.classList.remove('backdrop-no-scroll');
  }

  /** Hides covered dialogs from screen readers, which Ionic doesn't do. */
  private hideCovered(): void {
    const open = [...this.onScreen];
    const top = open.map(covers).lastIndexOf(true);
    for (const [index, element] of open.entries()) {
      if (element.localName === 'ion-toast') continue;
      if (index < top) element.setAttribute('aria-hidden', 'true');
      else element.removeAttribute('aria-hidden');
    }
  }

  /**
   * The button's handler continues the task that opened the overlay. If this task has failed or its page has closed,
   * the handler runs on its own.
   */
  private button({ handler, ...rest }: OverlayButton): AlertButton & ActionSheetButton {
    const button = rest.role === 'selected' ? { ...rest, htmlAttributes: { 'aria-current': 'true' } } : rest;
    if (!handler) return button;
    const opener = Work.current;
    const goesOn = () => opener && !opener.isOver && !opener.isGivenUp;
    const carryOut = (data: unknown) => (goesOn() ? opener!.run(() => handler(data)) : handler(data));
    const run = (data: unknown) => this.zone.run(() => carryOut(data));
    return { ...button, handler: (data?: unknown) => run(data) !== false };
  }

  private newPageOverlay<R>(content: WithPage): PageOverlay<R> {
    const opener = Work.current?.place;
    const overlay = new PageOverlay<R>(
      runInInjectionContext(this.injector, () => new LiveStack()),
      opener,
    );
    this.withPage.set(overlay, content);
    pauseTimeoutWhileOpen(overlay);
    if (!content.outlivesPages) closeWithPage(opener, overlay, () => overlay.abandon());
    // If the user presses back before the overlay has appeared, cancel it.
    const giveUp = () => overlay.stack.cancelOpening();
    this.news.userWentBack.add(giveUp);
    void Promise.race([overlay.opened, overlay.closed]).then(() => this.news.userWentBack.delete(giveUp));
    void overlay.closed.then(() => this.withPage.delete(overlay));
    return overlay;
  }

  private coming(page: AnyPageHandle, params: unknown): AnyPageOverlay | undefined {
    const isSame = (opened: { page: AnyPageHandle; params: unknown }) =>
      opened.page === page && haveSameValues(opened.params, params);
    return [...this.withPage].find(([overlay, opened]) => overlay.isComing && isSame(opened))?.[0];
  }

  private inside<R>(overlay: PageOverlay<R>): Injector {
    return Injector.create({ parent: this.injector, providers: [{ provide: ModalRef, useValue: overlay }] });
  }
}

const covers = ({ localName, focusTrap, showBackdrop }: OverlayElement) =>
  localName !== 'ion-toast' && focusTrap !== false && showBackdrop !== false;

/** The result if an overlay isn't opened, for example because the user has left the page. */
const notOpened: OverlayRef<never> = {
  opened: Promise.resolve(false),
  closed: Promise.resolve({}),
  close: async () => false,
};

/** Blocks the page behind a `lower` modal, except for its title bar, which stays usable. */
function coverContent(page: HTMLElement | undefined, end: Promise<unknown>): void {
  const parts = [...(page?.children ?? [])] as HTMLElement[];
  const covered = parts.filter(({ localName }) => localName !== 'ion-header');
  for (const each of covered) each.inert = true;
  void end.then(() => covered.forEach((each) => (each.inert = false)));
}

function closeWithPage(place: Workplace | undefined, { closed }: Pick<OverlayRef, 'closed'>, end: () => void): void {
  if (!(place instanceof PlacedPage)) return;
  place.whenGone.add(end);
  void closed.then(() => place.whenGone.delete(end));
}

/** Pauses the timeout of the current tap, so that the user has time to answer. */
function pauseTimeoutWhileOpen({ opened, closed }: Pick<OverlayRef, 'opened' | 'closed'>): void {
  void opened.then((isOpen) => isOpen && pauseTimeout(closed));
}

/**
 * The second tap of a double tap gets this result instead of an overlay of its own. It says that nothing has opened, so
 * only the code of the first tap handles the user's choice. `close()` closes the overlay of the first tap.
 */
function doubleTapResult<R>(first: AnyPageOverlay): OverlayRef<R> {
  return {
    opened: Promise.resolve(false),
    closed: Promise.resolve({}),
    close: (data, role) => first.close(data as never, role),
  };
}

function headingOf(page: HTMLElement): string {
  return (
    page.querySelector('[role=heading], h1, h2')?.textContent?.trim() ||
    page.querySelector('input[type=search]')?.ariaLabel ||
    '对话框'
  );
}

/** Removes undefined options, because Ionic uses its default only if an option is missing. */
function given<T extends object>(options: T): T {
  return Object.fromEntries(Object.entries(options).filter(([, value]) => value !== undefined)) as T;
}
