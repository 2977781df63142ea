/*
 * Shows the requests in which the user is or was an approver, as a list of cards. The list object
 * from `approverList` holds the loaded requests, and the template draws its `items`. News of
 * changed trips restarts that list, while entering the page refreshes it. A card hands back an id,
 * which opens the detail page in the approver's view.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { tripsChanged } from '@app/services/trip-topics';
import { reloadOnReturn } from '@ui/polling';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';
import { StatusListComponent } from '@widgets/status-list/status-list.component';
import { TripApproveComponent } from '../approve-card/trip-approve.component';
import { ETypePage, approveDetailPage } from '../pages';
import { approverList } from './request-lists';

@Component({
  selector: 'approve-list',
  imports: [CallCustomServiceComponent, StatusListComponent, TripApproveComponent],
  template: `
    <status-list [list]="tripApproves">
      @for (request of tripApproves.items; track request.id) {
        <trip-approve [tripData]="request" (approveId)="getApproveId($event)" />
      }
    </status-list>
    <app-call-custom-service />
  `,
})
export class ApproveListPage extends PageBase {
  private readonly stack = inject(PageStack);
  protected readonly tripApproves = approverList();

  constructor() {
    super();
    // `inject(DestroyRef)` has to run here, not inside the callback, because `inject()` fails
    // outside an injection context such as a constructor.
    this.bus.subscribe(tripsChanged, () => this.tripApproves.restart(), inject(DestroyRef));
    reloadOnReturn(() => this.pageWillEnter());
  }

  pageWillEnter(): void {
    void this.tripApproves.refresh();
  }

  protected getApproveId(approveId: string): void {
    // An empty id opens nothing.
    if (approveId) void this.stack.push(approveDetailPage, { approveId, titleId: ETypePage.TripApprovePageType });
  }
}
