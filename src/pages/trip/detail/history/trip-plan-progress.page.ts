// Nothing in the app uses this yet.
import { Component, type OnInit, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { tripPlanProgressPage } from '../pages';
import { HistoryService } from './history.service';

/**
 * Shows the log of a trip plan as a list of steps, with rejections marked. The steps have no id,
 * so the list is tracked by index. The approver line depends on undefined and not on an empty
 * text: an approval by an unknown person still shows the label, while other steps have no such
 * line.
 */
@Component({
  imports: [IonContent, PageStateComponent, TimePipe, TitleBarComponent],
  template: `
    <ion-header heading="行程进度" />
    <ion-content>
      @if (logs.value?.length) {
        <ol class="cf-card padded">
          @for (log of logs.value; track $index) {
            <li>
              <small class="cf-soft cf-number">{{ log.createdAt | time: 'MM-DD HH:mm' }}</small>
              <div>
                <p [class.rejected]="log.isRejection">{{ log.remark }}</p>
                @if (log.approver !== undefined) {
                  <small class="cf-soft">审批人：{{ log.approver }}</small>
                }
              </div>
            </li>
          }
        </ol>
      }
      <page-state [state]="logs.state" emptyText="暂无进度" [error]="logs.error" (retry)="logs.retry()" />
    </ion-content>
  `,
  styleUrl: './trip-plan-progress.page.scss',
})
export class TripPlanProgressPage implements OnInit {
  private readonly history = inject(HistoryService);
  private readonly params = pageParams(tripPlanProgressPage);

  /**
   * `progressOf` gives only the first page of the log and keeps the server's order, so nothing is
   * sorted here.
   */
  protected readonly logs = new LoadedRecord(() => this.history.progressOf(this.params.tripPlanId));

  ngOnInit(): void {
    // The log is loaded once when the page is created, and again when the user taps retry.
    void this.logs.reload();
  }
}
