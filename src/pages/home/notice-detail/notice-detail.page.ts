/*
 * Loads one notification by the id in the page parameters, marks it as read and shows it.
 * `ngOnInit()` starts the load through a `LoadedRecord`, which calls `read()` and gives the
 * template its value, state and error. The retry button of the page state goes through the same
 * record.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { ModelsService } from '@models/models.service';
import { type Notice } from '@models/notice/notice';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { noticeDetailPage } from '../pages';

@Component({
  imports: [IonContent, PageStateComponent, TimePipe, TitleBarComponent],
  template: `
    <ion-header heading="通知通告" />
    <ion-content>
      @if (notice.value; as notice) {
        <article class="cf-card padded">
          <h2>{{ notice.title }}</h2>
          <small class="cf-quiet">{{ notice.createdAt | time: 'YYYY-MM-DD' }}</small>
          <div class="cf-markup" [innerHTML]="notice.content"></div>
        </article>
      }
      <page-state [state]="notice.state" [error]="notice.error" (retry)="notice.retry()" />
    </ion-content>
  `,
  styles: `
    .cf-markup {
      margin-top: var(--cf-gap-l);
    }
  `,
})
export class NoticeDetailPage implements OnInit {
  private readonly models = inject(ModelsService);
  private readonly id = pageParams(noticeDetailPage).noticeId;

  /**
   * The arrow function delays the call, so nothing is read before `reload()` runs.
   */
  protected readonly notice = new LoadedRecord(() => this.read());

  ngOnInit(): void {
    void this.notice.reload();
  }

  private async read(): Promise<Notice> {
    const notice = await this.models.notice.get(this.id);
    // A missing record becomes an error, so the page doesn't treat it as a loaded notification.
    if (!notice) throw ERR.DATA_NOT_EXIST();
    // This is awaited before the notification is returned, so if marking it as read fails, the
    // whole read fails.
    await notice.setReadStatus();
    return notice;
  }
}
