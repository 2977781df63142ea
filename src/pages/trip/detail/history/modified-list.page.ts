/*
 * Lists the replaced versions of an approval request, each under the time and the reason of its
 * modification. `ngOnInit` starts the one loader, which asks `HistoryService` for the request
 * named in the page parameters. The template shows the entries in the order of the service and
 * leaves the loading, empty and error states to `page-state`, whose retry runs through the same
 * loader.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TaDetailComponent } from '@pages/trip/blocks';
import { ETypePage } from '@pages/approval/pages';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { modifiedListPage } from '../pages';
import { HistoryService } from './history.service';

/** Shows the earlier approval requests of a modified trip. */
@Component({
  imports: [IonContent, PageStateComponent, TaDetailComponent, TimePipe, TitleBarComponent],
  template: `
    <ion-header heading="已修改的申请单" />
    <ion-content>
      @for (entry of oldApprovesList.value; track entry.request.id) {
        <article>
          <header>
            <h2 class="cf-number">修改时间：{{ entry.modifiedAt | time: 'YYYY-MM-DD HH:mm' }}</h2>
            <p class="cf-soft">修改原因：{{ entry.reason }}</p>
          </header>
          <ta-detail [approve]="entry.request" [titleId]="titleId" />
        </article>
      }
      <page-state
        [state]="oldApprovesList.state"
        emptyText="暂无修改记录"
        [error]="oldApprovesList.error"
        (retry)="oldApprovesList.retry()"
      />
    </ion-content>
  `,
  styles: `
    header {
      margin: var(--cf-gap-xl) var(--cf-gap-l) 0;
      font-size: var(--cf-size-small);
      overflow-wrap: anywhere;
    }
    h2 {
      font-size: var(--cf-size-text);
    }
  `,
})
export class ModifiedListPage implements OnInit {
  private readonly history = inject(HistoryService);
  private readonly params = pageParams(modifiedListPage);

  /**
   * The time and reason of an entry come from the request that replaced it, so they don't match
   * the data inside `entry.request`.
   */
  protected readonly oldApprovesList = new LoadedRecord(() => this.history.replacedBy(this.params.approveId));
  /**
   * A field, because the template can't reach the imported enum. All entries get the same value.
   */
  protected readonly titleId = ETypePage.ApprovePageType;

  ngOnInit(): void {
    // Nothing waits for this promise. The template follows the loader's `state` and `error`
    // instead.
    void this.oldApprovesList.reload();
  }
}
