/*
 * Shows the user's own requests as cards and offers a button that starts a new application. The
 * list object from `applicantList` loads the requests and calls back when a page of them fails.
 * News of changed trips restarts the list, and entering the page refreshes it. A chosen card opens
 * the detail page in the applicant's view.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { tripsChanged } from '@app/services/trip-topics';
import { createPage } from '@pages/trip/application/pages';
import { errorText } from '@shared/error-text';
import { reloadOnReturn } from '@ui/polling';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';
import { StatusListComponent } from '@widgets/status-list/status-list.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { TripApproveComponent } from '../approve-card/trip-approve.component';
import { ETypePage, approveDetailPage } from '../pages';
import { applicantList } from './request-lists';

@Component({
  selector: 'approve-pending',
  imports: [CallCustomServiceComponent, StatusListComponent, TripApproveComponent],
  template: `
    <status-list [list]="tripApproves">
      @for (request of tripApproves.items; track request.id) {
        <trip-approve [tripData]="request" [isMe]="true" (approveId)="getApproveId($event)" />
      }
      <button wayOn type="button" class="cf-button" (click)="apply()">我要出差</button>
    </status-list>
    <app-call-custom-service />
  `,
})
export class ApprovePendingPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly msgbox = inject(MsgboxService);
  /** If the list is empty, the error appears in its place, and needs no message. */
  protected readonly tripApproves = applicantList((error) => {
    // Reads `this.tripApproves` only when a load fails, by which time the field has to be
    // assigned. With ten requests on screen and a failing second page, the message appears and the
    // ten stay in `items`.
    if (this.tripApproves.items.length) this.msgbox.log(errorText(error));
  });

  constructor() {
    super();
    this.bus.subscribe(tripsChanged, () => this.tripApproves.restart(), inject(DestroyRef));
    reloadOnReturn(() => this.pageWillEnter());
  }

  pageWillEnter(): void {
    void this.tripApproves.refresh();
  }

  protected apply(): void {
    void this.stack.push(createPage);
  }

  protected getApproveId(approveId: string): void {
    // `titleId` makes the detail page show the applicant's view; the approver's list passes the
    // other value for the same kind of id.
    if (approveId) void this.stack.push(approveDetailPage, { approveId, titleId: ETypePage.ApprovePageType });
  }
}
