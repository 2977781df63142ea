/*
 * Shows a fixed set of notification categories, each with its unread count and newest
 * notification. Every load asks the current staff record for statistics, and `initNoticeTypes()`
 * merges them into the fixed list. Entering the page, returning to it and marking everything as
 * read all reload the same `LoadedRecord`.
 */
import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack, Tap, fetchAhead } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { ENoticeType, noticeTypeNames } from '@models/notice/notice.enums';
import { Staff } from '@models/staff/staff';
import { LoadedRecord } from '@shared/loaded-record';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { noticeListPage } from '../pages';

/**
 * Derived from the method's return type, so a change there shows up here as a type error.
 */
type Statistics = Awaited<ReturnType<Staff['statisticNoticeByType']>>;

interface NoticeKind {
  name?: string;
  value: ENoticeType;
  icon: string;
  unReadNum: number;
  /** The newest notification in this category. */
  latestInfo?: { title: string };
}

/**
 * The order here is the order of the categories on the page. A type without an entry isn't shown,
 * even if the statistics contain it.
 */
const icons: [ENoticeType, string][] = [
  [ENoticeType.SYSTEM_NOTICE, 'icon-settings'],
  [ENoticeType.TRIP_APPROVE_NOTICE, 'icon-pencil'],
  [ENoticeType.TRIP_APPLY_NOTICE, 'icon-list'],
  [ENoticeType.CC_NOTICE, 'icon-copy'],
];

/** The categories of the user's notifications. */
@Component({
  imports: [IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './notice-index.page.html',
  styleUrl: './notice-index.page.scss',
})
export class NoticeIndexPage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly marking = new Tap();

  protected readonly noticeTypes = new LoadedRecord(async () => {
    const staff = await Staff.getCurrent();
    // Without a staff record or statistics, the categories still appear, with counts of 0.
    return initNoticeTypes((await staff?.statisticNoticeByType()) ?? {});
  });

  constructor() {
    fetchAhead(noticeListPage);
    reloadOnReturn(() => this.pageWillEnter());
  }

  pageWillEnter(): void {
    void this.noticeTypes.reload();
  }

  goList(type: ENoticeType): void {
    void this.stack.push(noticeListPage, { type });
  }

  async allAleardyRead(): Promise<void> {
    await this.marking.run(async () => {
      // Marking has to finish before the reload, or the new statistics could still contain the old
      // unread counts.
      await (await Staff.getCurrent())?.makeNoticeRead();
      await this.noticeTypes.reload();
    });
  }
}

function initNoticeTypes(statistics: Statistics): NoticeKind[] {
  return icons.map(([value, icon]) => {
    // The statistics may lack a category. If they hold only system notices with 2 unread, that row
    // gets 2 and the others get 0 and no newest notification.
    const { unReadNum = 0, latestInfo } = statistics[value] ?? {};
    return { name: noticeTypeNames[value], value, icon, unReadNum, latestInfo };
  });
}
