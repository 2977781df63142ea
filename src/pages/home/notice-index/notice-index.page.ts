import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { ENoticeType, noticeTypeNames } from '@models/notice/notice.enums';
import { Staff } from '@models/staff/staff';
import { latest } from '@shared/latest';
import { type LoadState } from '@shared/load-state';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { noticeListPage } from '../pages';

type Statistics = Awaited<ReturnType<Staff['statisticNoticeByType']>>;

interface NoticeKind {
  name?: string;
  value: ENoticeType;
  icon: string;
  unReadNum: number;
  /** The newest one. */
  latestInfo?: { title: string };
}

const icons: [ENoticeType, string][] = [
  [ENoticeType.SYSTEM_NOTICE, 'icon-settings'],
  [ENoticeType.TRIP_APPROVE_NOTICE, 'icon-pencil'],
  [ENoticeType.TRIP_APPLY_NOTICE, 'icon-list'],
  [ENoticeType.CC_NOTICE, 'icon-copy'],
];

/** The user's notices by category, with how many are unread. It counts anew whenever it is shown. */
@Component({
  imports: [IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './notice-index.page.html',
  styleUrl: './notice-index.page.scss',
})
export class NoticeIndexPage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly count = latest();

  staff?: Staff;
  noticeTypes: NoticeKind[] = [];
  protected state: LoadState = 'loading';

  pageWillEnter(): void {
    void this.initPage();
  }

  /** Keeps what it shows where the server can't be reached. */
  async initPage(): Promise<void> {
    try {
      this.staff = await Staff.getCurrent();
      await this.count(
        async () => (await this.staff?.statisticNoticeByType()) ?? {},
        (statistics) => this.initNoticeTypes(statistics),
      );
    } catch (error) {
      console.error(error);
      if (!this.noticeTypes.length) this.state = 'failed';
    }
  }

  initNoticeTypes(statistics: Statistics): void {
    this.noticeTypes = icons.map(([value, icon]) => {
      const { unReadNum = 0, latestInfo } = statistics[value] ?? {};
      return { name: noticeTypeNames[value], value, icon, unReadNum, latestInfo };
    });
    this.state = 'filled';
  }

  protected retry(): void {
    this.state = 'loading';
    void this.initPage();
  }

  goList(type: ENoticeType): void {
    void this.stack.push(noticeListPage, { type });
  }

  async allAleardyRead(): Promise<void> {
    try {
      await this.staff?.makeNoticeRead();
    } catch (error) {
      return console.error(error);
    }
    if (this.staff) await this.initPage();
  }
}
