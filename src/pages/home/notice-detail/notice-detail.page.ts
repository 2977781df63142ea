import { DatePipe } from '@angular/common';
import { Component, type OnInit, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { ModelsService } from '@models/models.service';
import { type Notice } from '@models/notice/notice';
import { type LoadState } from '@shared/load-state';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { noticeDetailPage } from '../pages';

/** One notice in full. */
@Component({
  imports: [DatePipe, IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="通知通告" />
    <ion-content>
      @if (notice) {
        <article class="cf-card padded">
          <h2>{{ notice.title }}</h2>
          <small class="cf-quiet">{{ notice.createdAt | date: 'yyyy-MM-dd' }}</small>
          <div class="cf-markup" [innerHTML]="notice.content"></div>
        </article>
      }
      <page-state [state]="state" (retry)="load()" />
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

  notice?: Notice;
  protected state: LoadState = 'loading';

  ngOnInit(): void {
    void this.load();
  }

  /** Shows the notice once it counts as read. */
  protected async load(): Promise<void> {
    this.state = 'loading';
    try {
      const notice = await this.models.notice.get(this.id);
      if (!notice) throw ERR.DATA_NOT_EXIST();
      await notice.setReadStatus();
      this.notice = notice;
      this.state = 'filled';
    } catch (error) {
      console.error(error);
      this.state = 'failed';
    }
  }
}
