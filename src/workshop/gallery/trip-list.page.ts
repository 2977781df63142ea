import { Component } from '@angular/core';
import { IonButton, IonButtons, IonContent } from '@ionic/angular';
import { type LoadState, PageStateComponent } from '@shared/ui/page-state.component';
import { TitleBarComponent } from '@shared/ui/title-bar.component';

interface Trip {
  id: string;
  route: string;
  reason: string;
  dates: string;
  people: number;
  budget: number;
  status: { text: string; look: string };
}

const waiting = { text: '待审批', look: 'mark' };
const approved = { text: '已通过', look: 'done' };
const refused = { text: '已驳回', look: 'warn' };
const cancelled = { text: '已撤销', look: 'off' };

/** How a list page is made: copy this one. The second button of the title bar shows its other states. */
@Component({
  imports: [IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './trip-list.page.html',
})
export class TripListExamplePage {
  state: LoadState = 'filled';
  trips: Trip[] = [
    {
      id: '1',
      route: '上海 — 北京 — 上海',
      reason: '拜访客户',
      dates: '12月28日 至 12月30日',
      people: 2,
      budget: 4860,
      status: waiting,
    },
    {
      id: '2',
      route: '呼和浩特白塔 — 乌鲁木齐地窝堡 — 西双版纳傣族自治州 — 呼和浩特白塔',
      reason: '参加年度供应商大会并走访三家合作酒店，确认明年的协议价格',
      dates: '1月6日 至 1月15日',
      people: 12,
      budget: 138_640.5,
      status: approved,
    },
    {
      id: '3',
      route: '杭州 — 深圳',
      reason: '项目验收',
      dates: '1月18日 至 1月19日',
      people: 1,
      budget: 0,
      status: refused,
    },
    {
      id: '4',
      route: '成都 — 重庆',
      reason: '培训',
      dates: '1月20日',
      people: 1,
      budget: 520,
      status: cancelled,
    },
  ];

  showNextState(): void {
    const states: LoadState[] = ['filled', 'loading', 'empty', 'failed'];
    this.state = states[(states.indexOf(this.state) + 1) % states.length];
  }

  load(): void {
    this.state = 'loading';
    setTimeout(() => (this.state = 'filled'), 800);
  }
}
