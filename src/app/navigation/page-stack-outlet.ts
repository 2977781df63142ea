import {
  CUSTOM_ELEMENTS_SCHEMA,
  Component,
  type ComponentRef,
  ElementRef,
  EnvironmentInjector,
  Injector,
  Input,
  type OnDestroy,
  type OnInit,
  ViewChild,
  ViewContainerRef,
  ViewEncapsulation,
  inject,
} from '@angular/core';
import { type Animation, type AnimationBuilder, type Gesture, iosTransitionAnimation } from '@ionic/core/components';
import { type IonRouterOutlet, defineCustomElement } from '@ionic/core/components/ion-router-outlet.js';
import { pageTime } from '@shared/motion';
import { whenIdle } from '@shared/when-idle';
import { type LiveStack, type Showing, type StackView } from './live-stack';
import { Navigation } from './navigation';
import { ModalRef } from './overlays';
import { type AnyPageHandle } from './page';
import { leaveFocus, takeFocus } from './page-focus';
import { watchSwipeBack } from './swipe-back';

/** The first page has no back button, so this can wait until the browser is idle or the user taps something. */
async function defineBackButton(): Promise<void> {
  (await import('@ionic/core/components/ion-back-button.js')).defineCustomElement();
}

/**
 * Shows the pages of a stack, by default of the root stack. The back button in a title bar needs no code in the page.
 * docs/navigation.md says what to check when Ionic is updated.
 */
@Component({
  selector: 'page-stack',
  template: `<ion-router-outlet #outlet [swipeGesture]="false"><ng-container #pages /></ion-router-outlet>`,
  styleUrl: './page-stack-outlet.scss',
  encapsulation: ViewEncapsulation.None,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  host: { '(click)': 'onClick($event)' },
})
export class PageStackOutlet implements StackView, OnInit, OnDestroy {
  @Input() root?: AnyPageHandle;
  @Input() rootParams?: unknown;
  @Input() swipeBack = true;
  @Input() stack = inject(Navigation).rootStack as LiveStack;
  /** Shows the modal around this component together with its first page. Undefined outside a modal. */
  reveal?: () => Promise<void>;

  @ViewChild('outlet', { static: true }) private outlet!: ElementRef<InstanceType<typeof IonRouterOutlet>>;
  @ViewChild('pages', { static: true, read: ViewContainerRef }) private pages!: ViewContainerRef;

  readonly injector = inject(Injector);
  readonly environmentInjector = inject(EnvironmentInjector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly modal = inject(ModalRef, { optional: true });
  private swipe?: Gesture;

  constructor() {
    defineCustomElement();
    whenIdle(defineBackButton);
  }

  ngOnInit(): void {
    const { stack, root, rootParams } = this;
    if (root) stack.first = { page: root, params: rootParams };
    stack.attach(this);
    const maySwipe = () => this.swipeBack && stack.canSwipeBack();
    this.swipe = watchSwipeBack(this.host, maySwipe, (drag) => void stack.userBack(drag));
  }

  ngOnDestroy(): void {
    this.swipe?.destroy();
    this.stack.detach();
  }

  insert(page: ComponentRef<unknown>): void {
    const element: HTMLElement = page.location.nativeElement;
    element.classList.add('ion-page', 'ion-page-invisible');
    element.setAttribute('aria-hidden', 'true');
    this.pages.insert(page.hostView);
  }

  async show(entering: HTMLElement, leaving: HTMLElement | undefined, how: Showing): Promise<void> {
    const { back, animated, drag } = how;
    const showGoBack = how.canGoBack || !!this.modal;
    if (showGoBack && entering.querySelector('ion-back-button')) defineBackButton().catch(console.error);
    let isNews = true;
    let isMoving = true;
    if (leaving && animated) {
      // During the animation, hide the leaving page from screen readers and the keyboard.
      const animationBuilder: AnimationBuilder = (outlet, options) => {
        // These calls force a layout. In the next frame, they don't delay the animation.
        if (!drag) {
          requestAnimationFrame(() => {
            if (!isMoving) return;
            putAside(leaving);
            takeFocus(entering);
            // If the page has the focus now, don't set the focus again after the animation: the user may have moved it.
            isNews = !entering.contains(document.activeElement);
          });
        }
        return iosTransitionAnimation(outlet, options);
      };
      await this.outlet.nativeElement.commit(entering, leaving, {
        direction: back ? 'back' : 'forward',
        showGoBack,
        duration: pageTime,
        animationBuilder,
        // The page follows the finger even if the phone is set to show less motion.
        ...(drag && { animated: true, progressCallback: (animation?: Animation) => animation && drag.lead(animation) }),
      });
    } else {
      isNews = entering.matches('.ion-page-invisible, .ion-page-hidden');
      unhide(entering);
      entering.classList.toggle('can-go-back', showGoBack);
      const { reveal } = this;
      this.reveal = undefined;
      await reveal?.();
    }
    isMoving = false;
    if (drag?.outcome === false) return hide(entering);
    if (leaving) hide(leaving);
    // If the user has already opened a dialog above the page, the dialog keeps the focus.
    if (isNews && !entering.closest('ion-router-outlet[aria-hidden=true]')) takeFocus(entering);
  }

  protected onClick(event: Event): void {
    defineBackButton().catch(console.error);
    if (!(event.target as HTMLElement).closest('ion-back-button')) return;
    event.stopPropagation();
    if (this.stack.canGoBack() || this.stack.top?.layerCount) void this.stack.userBack();
    else void this.modal?.close();
  }
}

function hide(page: HTMLElement): void {
  putAside(page);
  page.classList.add('ion-page-hidden');
}

function putAside(page: HTMLElement): void {
  leaveFocus(page);
  page.setAttribute('aria-hidden', 'true');
}

function unhide(page: HTMLElement): void {
  page.classList.remove('ion-page-invisible', 'ion-page-hidden');
  page.removeAttribute('aria-hidden');
}
