/*
 * Loads a request's history before the page opens, and shows it together with the approver whose
 * decision is awaited. The entry hook first fetches the request to learn whether it still waits,
 * then the log entries, and the template reads the fields that it fills.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { APPROVE_LOG_TEXT, EApproveResult, EApproveStatus } from '@models/approval/approval.enums';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type ApprovalLog, ApprovalService } from '../approval.service';
import { approveProgressPage } from '../pages';

/** The history of a request. The page opens only after the history is loaded. */
@Component({
  imports: [TimePipe, IonContent, TitleBarComponent],
  templateUrl: './approve-progress.page.html',
  styleUrl: './approve-progress.page.scss',
})
export class ApproveProgressPage implements PageHooks {
  /**
   * Null if the page isn't shown in a modal; `closeModel` then does nothing.
   */
  private readonly modal = inject(ModalRef, { optional: true });
  private readonly approvals = inject(ApprovalService);
  private readonly approveId = pageParams(approveProgressPage).approveId;

  protected readonly labels = APPROVE_LOG_TEXT;
  protected readonly results = EApproveResult;
  /** The approver who has to decide. Undefined after the decision. */
  protected awaited?: { name?: string };
  protected logs: ApprovalLog[] = [];

  async pageCanEnter(): Promise<boolean> {
    const request = await this.approvals.getTripApprove(this.approveId);
    // The empty object keeps `awaited` set when the approver can't be found, so a waiting request
    // still differs from a decided one, just without a name.
    if (request?.status === EApproveStatus.WAIT_APPROVE)
      this.awaited = (await this.approvals.approverOf(request)) ?? {};
    // A failed call rejects the hook's promise instead of returning true. An unknown request
    // doesn't stop the entry; its logs are still asked for.
    this.logs = await this.approvals.getLogs(this.approveId);
    return true;
  }

  protected closeModel(): void {
    void this.modal?.close();
  }
}
