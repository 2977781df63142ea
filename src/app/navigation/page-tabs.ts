import {
  CUSTOM_ELEMENTS_SCHEMA,
  ChangeDetectorRef,
  Component,
  Injector,
  Input,
  type OnInit,
  ViewEncapsulation,
  inject,
  runInInjectionContext,
} from '@angular/core';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { LiveStack } from './live-stack';
import { type AnyPageHandle } from './page';
import { leaveFocus, takeFocus } from './page-focus';
import { PagePlace } from './page-stack';
import { PageStackOutlet } from './page-stack-outlet';
import { type PlacedPage, StackEvents } from './placed-page';

export interface PageTab {
  title: string;
  icon: string;
  page: AnyPageHandle;
  params?: unknown;
}

/**
 * Fills the page with a tab bar and a page stack for each tab. A stack is created when the user first selects its tab.
 * Only the first page of each tab leaves the bar visible. Content inside `<page-tabs>` appears if the first page of the
 * selected tab can't be opened.
 */
@Component({
  selector: 'page-tabs',
  imports: [IonTabBar, IonTabButton, PageStackOutlet],
  template: `
    <ng-content />
    @for (tab of tabs; track $index) {
      @if (stacks[$index]; as stack) {
        <page-stack [stack]="stack" [class.ion-page-hidden]="$index !== selected" />
      }
    }
    @if (!barHidden) {
      <ion-tab-bar [selectedTab]="'' + selected">
        @for (tab of tabs; track $index) {
          <ion-tab-button [tab]="'' + $index" href="#" (ionTabButtonClick)="select($index)">
            <i [class]="tab.icon"></i>
            <ion-label>{{ tab.title }}</ion-label>
          </ion-tab-button>
        }
      </ion-tab-bar>
    }
  `,
  styleUrl: './page-tabs.scss',
  encapsulation: ViewEncapsulation.None,
  // `ion-tab-button` needs an element named `ion-label`, but not Ionic's component of that name. This schema allows the
  // unknown element.
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  host: { class: 'ion-page', '[class.without-bar]': 'barHidden' },
})
export class PageTabs implements OnInit {
  @Input({ required: true }) tabs!: readonly PageTab[];
  /** Index of the tab to start with, later of the selected tab. */
  @Input() selected = 0;
  /** Gives the page more space, for example while the keyboard is open. */
  @Input() barHidden = false;

  protected readonly stacks: LiveStack[] = [];
  private readonly holder = inject(PagePlace) as PlacedPage;
  private readonly injector = inject(Injector);
  private readonly changes = inject(ChangeDetectorRef);
  private readonly news = inject(StackEvents);
  private wanted?: number;

  ngOnInit(): void {
    this.holder.selected = this.stackOf(this.selected);
    void this.select(this.selected);
  }

  /** Whether the first page of the selected tab couldn't be opened. */
  get isEmpty(): boolean {
    return !!this.holder.selected?.isEmpty;
  }

  /** Shows a tab, unless its first page can't be opened. */
  async select(index: number): Promise<void> {
    const stack = this.stackOf(index);
    if (this.wanted === index && stack.top) return;
    this.wanted = index;
    this.changes.markForCheck();
    const mayShow = await stack.mayShow();
    if (this.wanted !== index) return;
    if (mayShow) this.show(index, stack);
    else this.wanted = this.selected;
  }

  private show(index: number, stack: LiveStack): void {
    const left = this.holder.selected === stack ? undefined : this.holder.selected?.top;
    left?.willLeave('covered');
    this.holder.selected = stack;
    this.selected = index;
    if (left?.element) leaveFocus(left.element);
    stack.top?.resumeChangeDetection();
    stack.top?.willEnter();
    this.changes.detectChanges();
    // If the user has selected the tab by keyboard, `takeFocus` leaves the focus on the tab bar.
    if (stack.top?.element) takeFocus(stack.top.element);
    left?.didLeave('covered');
    left?.pauseChangeDetection();
    stack.top?.didEnter();
    this.news.tell(this.news.changed);
  }

  private stackOf(index: number): LiveStack {
    if (!this.stacks[index]) {
      const stack = runInInjectionContext(this.injector, () => new LiveStack(this.holder));
      stack.first = this.tabs[index];
      this.holder.inner.add(stack);
      this.stacks[index] = stack;
    }
    return this.stacks[index];
  }
}
