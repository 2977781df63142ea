import { Component, DestroyRef, ElementRef, type OnInit, inject } from '@angular/core';
import { isSignedIn } from '@api/signature';
import { type PageHooks, PageStack, type PageTab, PageTabs, fetchAhead, pageParams } from '@app/navigation';
import { hideTabs, showTabs } from '@app/services/frame-topics';
import { cardCouponsPage, mallIndexPage } from '@pages/coins/pages';
import { loginPage } from '@pages/login/pages';
import { recentlyTripPage } from '@pages/trip/list/pages';
import { EventBus } from '@shared/event-bus';
import { newHomeIndexPage, newPersonalPage, tabIndexPage } from '../pages';

export interface TabIndexParams {
  /** The tab to start with: 0 home, 1 trips, 2 mine. */
  tabIndex?: number | string;
  /** 1 opens the list of the user's vouchers on top of the tabs. */
  toCard?: number | string;
  /** 1 opens the coin mall on top of the tabs. */
  toMall?: number | string;
}

/** The page with the three tabs. `setRoot` creates this page again, so all tabs start with their first page. */
@Component({
  imports: [PageTabs],
  template: `
    <page-tabs
      #bar
      [tabs]="tabs"
      [selected]="tabIndex"
      [barHidden]="barHidden"
      (ionTabButtonClick)="isVisitor && login()"
    >
      @if (isVisitor) {
        <div class="cf-state">
          <img src="assets/images/empty.svg" alt="" />
          <p>登录后即可预订和查看行程</p>
          <button type="button" class="cf-button" (click)="login()">去登录</button>
        </div>
      } @else if (bar.isEmpty) {
        <!-- A copy of PageStateComponent, which would make the first download larger. -->
        <div class="cf-state" role="alert">
          <img src="assets/images/no-network.svg" alt="" />
          <h2>加载失败</h2>
          <p>请检查网络后重试</p>
          <button type="button" class="cf-button secondary" (click)="bar.select(bar.selected)">重新加载</button>
        </div>
      }
    </page-tabs>
  `,
})
export class TabIndexPage implements OnInit, PageHooks {
  private readonly params = pageParams(tabIndexPage) ?? {};
  private readonly stack = inject(PageStack);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly tabs: PageTab[] = [
    { title: '首页', icon: 'icon-index', page: newHomeIndexPage },
    { title: '行程', icon: 'icon-travel', page: recentlyTripPage },
    { title: '我的', icon: 'icon-personal', page: newPersonalPage },
  ];
  protected readonly tabIndex = Number(this.params.tabIndex) || 0;
  protected barHidden = false;
  /** Whether nobody is logged in. The tabs are then empty. */
  protected isVisitor = false;
  /** The `margin-bottom` that the page itself had set before the tab bar was hidden. */
  private bottomMargin = '';

  constructor() {
    const bus = inject(EventBus);
    const owner = inject(DestroyRef);
    fetchAhead(...this.tabs.map((tab) => tab.page));
    bus.subscribe(hideTabs, () => this.hideTabs(), owner);
    bus.subscribe(showTabs, () => this.showTabs(), owner);
  }

  ngOnInit(): void {
    if (`${this.params.toCard}` === '1') void this.stack.push(cardCouponsPage);
    if (`${this.params.toMall}` === '1') void this.stack.push(mallIndexPage);
  }

  pageWillEnter(): void {
    this.isVisitor = !isSignedIn();
  }

  protected login(): void {
    void this.stack.push(loginPage);
  }

  /** Gives the page the tab bar's space, for example while the keyboard is open. */
  private hideTabs(): void {
    this.barHidden = true;
    const content = this.shownContent();
    this.bottomMargin = content?.style.marginBottom ?? '';
    content?.style.setProperty('margin-bottom', '0');
  }

  private showTabs(): void {
    this.barHidden = false;
    this.shownContent()?.style.setProperty('margin-bottom', this.bottomMargin);
  }

  /** The `<ion-content>` in the selected tab. */
  private shownContent(): HTMLElement | undefined {
    const contents = [...this.element.querySelectorAll<HTMLElement>('ion-content')];
    return contents.find((content) => !content.closest('.ion-page-hidden'));
  }
}
