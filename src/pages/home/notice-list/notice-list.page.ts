/*
 * Lists the current user's notifications of the type given in the page parameters, with their read
 * state. Each entry and return refreshes the `PagedList`, which gets its data through
 * `firstPage()`. Every notification is then joined with the user's own read record by
 * `withState()`. A tap runs `detail()`, which marks the notification as read and opens the page
 * that `noticeTarget()` derives from its content.
 */
import { Component, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { type PageHooks, PageStack, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { ModelsService } from '@models/models.service';
import { type Notice } from '@models/notice/notice';
import { ENoticeType, noticeTypeNames } from '@models/notice/notice.enums';
import { Staff } from '@models/staff/staff';
import { type ListPage, PagedList, pagerPages } from '@shared/paged-list';
import { ListEndComponent } from '@ui/list-end.component';
import { ListGapComponent } from '@ui/list-gap.component';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { noticeListPage } from '../pages';
import { noticeTarget } from './notice-target';

/**
 * The read state belongs to a pair of user and notification, so it is kept beside the
 * notification.
 */
interface ListedNotice {
  notice: Notice;
  isRead: boolean;
}

/** Lists the user's notifications of one category. */
@Component({
  imports: [IonContent, ListEndComponent, ListGapComponent, PageStateComponent, TimePipe, TitleBarComponent],
  templateUrl: './notice-list.page.html',
  styleUrl: './notice-list.page.scss',
})
export class NoticeListPage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly models = inject(ModelsService);
  private readonly type = pageParams(noticeListPage).type;

  protected readonly title = noticeTypeNames[this.type];
  protected readonly hasDescriptions = this.type !== ENoticeType.SYSTEM_NOTICE;
  protected readonly notices = new PagedList(() => this.firstPage());
  private readonly opening = new Tap();

  constructor() {
    reloadOnReturn(() => this.pageWillEnter());
  }

  pageWillEnter(): void {
    void this.notices.refresh();
  }

  private async firstPage(): Promise<ListPage<ListedNotice>> {
    const staff = await Staff.getCurrent();
    // Throwing keeps a missing login distinct from an empty list.
    if (!staff) throw ERR.NEED_LOGIN();
    const search = staff.getSelfNotices({ limit: 10, where: { type: this.type } });
    return pagerPages(search, (notice) => this.withState(notice, staff.id));
  }

  private async withState(notice: Notice, accountId: string): Promise<ListedNotice> {
    // This is one lookup per notification, so a larger limit in `firstPage()` also means more
    // requests. If no record is found, the notification counts as unread.
    const [state] = await this.models.noticeAccount.find({ where: { accountId, noticeId: notice.id } });
    return { notice, isRead: !!state?.isRead };
  }

  /** Opens the page that the notification is about. */
  async detail(item: ListedNotice): Promise<void> {
    const { notice } = item;
    await this.opening.open(async () => {
      // Comes first, so if marking fails, neither the list nor the navigation changes.
      await notice.setReadStatus();
      // The list may have changed during the wait, so the entry is looked up again and may be
      // gone.
      const shown = this.notices.current(item);
      if (shown) shown.isRead = true;
      const target = noticeTarget(notice);
      // A notification with an invalid link is marked as read but opens nothing.
      if (target) await this.stack.push(target.page, target.params);
    });
  }
}
