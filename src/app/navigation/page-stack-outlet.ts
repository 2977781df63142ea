import {
  CUSTOM_ELEMENTS_SCHEMA,
  Component,
  type ComponentRef,
  type ElementRef,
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
import { type IonRouterOutlet, defineCustomElement } from '@ionic/core/components/ion-router-outlet.js';
import { type LiveStack, type Showing, type StackView } from './live-stack';
import { Navigation } from './navigation';
import { type AnyPageHandle } from './page';

/** Shows the pages of a stack: the app's root stack, unless it is given another. */
@Component({
  selector: 'page-stack',
  template: `<ion-router-outlet #outlet [swipeGesture]="false"><ng-container #pages /></ion-router-outlet>`,
  styleUrl: './page-stack-outlet.scss',
  encapsulation: ViewEncapsulation.None,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class PageStackOutlet implements StackView, OnInit, OnDestroy {
  /** The page that an empty stack starts with, and its parameters. */
  @Input() root?: AnyPageHandle;
  @Input() rootParams?: unknown;
  @Input() stack = inject(Navigation).rootStack as LiveStack;
  /** Puts the outlet itself on screen together with its first page, where that takes more than its element. */
  reveal?: () => Promise<void>;

  @ViewChild('outlet', { static: true }) private outlet!: ElementRef<InstanceType<typeof IonRouterOutlet>>;
  @ViewChild('pages', { static: true, read: ViewContainerRef }) private pages!: ViewContainerRef;

  readonly injector = inject(Injector);
  readonly environmentInjector = inject(EnvironmentInjector);

  constructor() {
    defineCustomElement();
  }

  ngOnInit(): void {
    const { stack, root, rootParams } = this;
    stack.attach(this);
    if (root && !stack.top && !stack.busy) void stack.setRoot(root, rootParams);
  }

  ngOnDestroy(): void {
    this.stack.detach();
  }

  insert(page: ComponentRef<unknown>): void {
    page.location.nativeElement.classList.add('ion-page', 'ion-page-invisible');
    this.pages.insert(page.hostView);
  }

  async show(entering: HTMLElement, leaving: HTMLElement | undefined, { back, animated }: Showing): Promise<void> {
    if (leaving && animated) {
      await this.outlet.nativeElement.commit(entering, leaving, { direction: back ? 'back' : 'forward' });
    } else {
      entering.classList.remove('ion-page-invisible', 'ion-page-hidden');
      entering.removeAttribute('aria-hidden');
      await this.reveal?.();
    }
    leaving?.classList.add('ion-page-hidden');
    leaving?.setAttribute('aria-hidden', 'true');
  }
}
