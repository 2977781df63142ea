/*
 * Shows a paged list of sample trips whose simulated server can answer in four ways. `PagedList`
 * gets its pages through `load`, which looks at `answers` to decide whether to return rows, return
 * nothing, fail or stay pending. Entering the page reloads the list, and `showNextState` changes
 * the answer before it restarts the list.
 */
import { Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { type PageHooks } from '@app/navigation';
import { PagedList, numberedPages } from '@shared/paged-list';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';

const looks: Record<string, string> = { 待审批: 'mark', 已通过: 'done', 已驳回: 'warn', 已撤销: 'off' };

/**
 * Copy this example for a page with a list. A button in the title bar switches between loading, empty, failed and
 * filled.
 */
@Component({
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonRefresher,
    IonRefresherContent,
    ListEndComponent,
    MoneyPipe,
    PageStateComponent,
    TitleBarComponent,
  ],
  templateUrl: './trip-list.page.html',
})
export class TripListExamplePage implements PageHooks {
  protected readonly list = new PagedList(() => numberedPages((page) => this.load(page)));
  protected readonly looks = looks;

  /** The next answer of the simulated server. */
  private answers: 'trips' | 'never' | 'nothing' | 'failure' = 'trips';

  pageWillEnter(): void {
    void this.list.reload();
  }

  protected showNextState(): void {
    // The states form a ring: trips, never, nothing, failure, then trips again.
    const next = { trips: 'never', never: 'nothing', nothing: 'failure', failure: 'trips' } as const;
    this.answers = next[this.answers];
    void this.list.restart();
  }

  private async load(page: number): Promise<(Trip & { id: string })[]> {
    // This promise never settles, so the list stays in its loading state until it is restarted.
    if (this.answers === 'never') return new Promise(() => {});
    await new Promise((resolve) => setTimeout(resolve, 300));
    if (this.answers === 'failure') {
      // Reset before throwing, so the failure happens once and the next attempt gets trips.
      this.answers = 'trips';
      throw new Error('网络连接失败');
    }
    // Pages above 2 are empty, which marks the end of the list.
    if (this.answers === 'nothing' || page > 2) return [];
    // The four trips are doubled to eight rows. The page number in the id keeps rows of different
    // pages distinct: page 2 has 2-0 to 2-7.
    return [...trips, ...trips].map((trip, i) => ({ ...trip, id: `${page}-${i}` }));
  }
}

type Trip = (typeof trips)[number];

const trips = [
  {
    route: '上海 — 北京 — 上海',
    reason: '拜访客户',
    dates: '12月28日 至 12月30日',
    people: 2,
    budget: 4860,
    status: '待审批',
  },
  {
    route: '呼和浩特白塔 — 乌鲁木齐地窝堡 — 西双版纳傣族自治州 — 呼和浩特白塔',
    reason: '参加年度供应商大会并走访三家合作酒店，确认明年的协议价格',
    dates: '1月6日 至 1月15日',
    people: 12,
    budget: 138_640.5,
    status: '已通过',
  },
  {
    route: '杭州 — 深圳',
    reason: '项目验收',
    dates: '1月18日 至 1月19日',
    people: 1,
    budget: 0,
    status: '已驳回',
  },
  { route: '成都 — 重庆', reason: '培训', dates: '1月20日', people: 1, budget: 520, status: '已撤销' },
];
