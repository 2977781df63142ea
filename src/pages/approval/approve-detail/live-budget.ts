import { DestroyRef, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { ServerEvents } from '@api/rpc/server-events';
import { EApproveStatus, EBudgetResultKind } from '@models/approval/approval.enums';
import { EventBus, topic } from '@shared/event-bus';
import { type ShownRequest, needsLiveBudget } from './shown-request';

/** So long after a request was opened its budget is locked, whatever the server has answered. */
const lockAfter = 30_000;

const budgetUpdate = (id: string) => topic<[stage: string, mark?: string]>(`tripApproveBudgetUpdate:${id}`);
/** Carries the request's id, for whichever page shows it by then. */
const budgetLocked = topic<string>('tripApproveBudget:locked');

/** Has the budget of the request on a page worked out at today's prices, and knows whether it is final. */
export class LiveBudget {
  /** The budget is being fetched. */
  refreshing = true;
  isFinallyBudget = false;

  private readonly events = inject(ServerEvents);
  private readonly bus = inject(EventBus);
  private readonly owner = inject(DestroyRef);
  private stopListening?: () => void;

  /** `changed` reads the request again. */
  constructor(
    private readonly id: string,
    private readonly changed: () => Promise<unknown>,
  ) {
    this.bus.subscribe(budgetLocked, (id) => id === this.id && this.settle(), this.owner);
  }

  /** Called after each load of the request. */
  follow(request: ShownRequest): void {
    const { tripApprove, standing, query } = request;
    const { id, accountId: staffId } = tripApprove;
    this.lockLater(id);
    this.refreshing = !this.isFinallyBudget && standing.isBeforeBackTime;
    if (standing.status !== EApproveStatus.WAIT_APPROVE) this.settle();
    if (!query || !needsLiveBudget(request) || this.owner.destroyed) return;

    this.stopListening?.();
    this.stopListening = this.events.listenToValues(budgetUpdate(id), (values) => this.hear(...values), this.owner);
    API.module('travelBudget')
      .getTravelPolicyBudgetNew({ ...query, staffId }, true, id)
      .catch(console.error);
  }

  settle(): void {
    this.refreshing = false;
    this.isFinallyBudget = true;
  }

  private async hear(stage: string, mark?: string): Promise<void> {
    if (stage !== EBudgetResultKind.FINAL) return;
    if (mark === 'UPDATED') await this.changed();
    this.settle();
  }

  /** Goes on when the page is left. */
  private lockLater(id: string): void {
    setTimeout(() => {
      this.bus.publish(budgetLocked, id);
      API.module('tripApprove').updateTripApprove({ id, lockBudget: true }).catch(console.error);
    }, lockAfter);
  }
}
