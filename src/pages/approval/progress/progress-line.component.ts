/*
 * Draws the progress of an approval as an ordered list of steps under a heading with optional
 * tags. Everything shown is computed from the inputs, so a new request or new log entries update
 * it without further calls. `stepsOf` decides the names and texts of the steps, and
 * `modificationTags` supplies the tags.
 */
import { Component, computed, input } from '@angular/core';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type TripApprove } from '@models/approval/trip-approve';
import { type ApprovalLog } from '../approval.service';
import { modificationTags } from '../request-tags';
import { stepsOf } from './steps';

/** The steps of an approval, with the newest step at the right. */
@Component({
  selector: 'process-line',
  template: `
    <div class="head">
      <h2>审批进度</h2>
      @for (tag of tags(); track tag.text) {
        <span class="cf-tag" [class]="tag.tone">{{ tag.text }}</span>
      }
      <ng-content />
    </div>
    <ol aria-label="审批进度" tabindex="0" [class.cancelled]="isCancelled()">
      @for (step of steps(); track $index) {
        <li>
          <span class="cf-cut">{{ step.name }}</span>
          @for (line of step.lines; track $index) {
            <small [class]="line.tone">{{ line.text }}</small>
          }
        </li>
      }
    </ol>
  `,
  styleUrl: './progress-line.component.scss',
})
export class ProgressLinePage {
  /** The field `approveUser` must be set. */
  readonly tripApprove = input.required<TripApprove>();
  /**
   * With no entries, a waiting request still gets one step, for its approver, and a request in
   * another state gets none.
   */
  readonly tripPlanLogList = input<readonly ApprovalLog[]>([]);
  /** Whether to show tags for modifications, such as 已修改. */
  readonly showStatus = input(false);

  protected readonly isCancelled = computed(() => this.tripApprove().status === EApproveStatus.CANCEL);
  /**
   * Passing 'progress' leaves out the 已修改 tag of a request in state MODIFIED, which its card does
   * show.
   */
  protected readonly tags = computed(() => (this.showStatus() ? modificationTags(this.tripApprove(), 'progress') : []));
  /**
   * A request without a staff snapshot counts 0 travellers, and a missing approver name becomes an
   * empty one in `stepsOf`.
   */
  protected readonly steps = computed(() => {
    const { status, approveUser, staffListSnapshot } = this.tripApprove();
    const travellers = staffListSnapshot?.length ?? 0;
    return stepsOf({ logs: this.tripPlanLogList(), status, approver: approveUser?.name, travellers });
  });
}
