import { DestroyRef, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { ServerEvents } from '@api/rpc/server-events';
import { EApproveStatus, EBudgetResultKind } from '@models/approval/approval.enums';
import { EventBus, topic } from '@shared/event-bus';
import { type ShownRequest, needsLiveBudget } from './shown-request';

/** Milliseconds from opening an approval request until its budget is locked, even if no new budget has arrived. */
const lockAfter = 30_000;

const budgetUpdate = (id: string) => topic<[stage: string, mark?: string]>(`tripApproveBudgetUpdate:${id}`);
/** Published with the id of an approval request. All open pages of the request then show its budget as final. */
const budgetLocked = topic<string>('tripApproveBudget:locked');

/** Asks the server to recalculate an approval request's budget at today's prices. */
export class LiveBudget {
  refreshing = true;
  isFinallyBudget = false;

  private readonly events = inject(ServerEvents);
  private readonly bus = inject(EventBus);
  private readonly owner = inject(DestroyRef);
  private stopListening?: () => void;

  /** `changed` reloads the approval request after the server has updated its budget. */
  constructor(
    private readonly id: string,
    private readonly changed: () => Promise<unknown>,
  ) {
    this.bus.subscribe(budgetLocked, (id) => id === this.id && this.markFinal(), this.owner);
  }

  /** Call this after each load of the request. */
  follow(request: ShownRequest): void {
    const { tripApprove, standing, query } = request;
    const { id, accountId: staffId } = tripApprove;
    this.lockLater(id);
    this.refreshing = !this.isFinallyBudget && standing.isBeforeBackTime;
    if (standing.status !== EApproveStatus.WAIT_APPROVE) this.markFinal();
    if (!query || !needsLiveBudget(request) || this.owner.destroyed) return;

    this.stopListening?.();
    this.stopListening = this.events.listenToValues(
      budgetUpdate(id),
      (values) => this.onBudgetUpdate(...values),
      this.owner,
    );
    API.module('travelBudget')
      .getTravelPolicyBudgetNew({ ...query, staffId }, true, id)
      .catch(console.error);
  }

  markFinal(): void {
    this.refreshing = false;
    this.isFinallyBudget = true;
  }

  private async onBudgetUpdate(stage: string, mark?: string): Promise<void> {
    if (stage !== EBudgetResultKind.FINAL) return;
    if (mark === 'UPDATED') await this.changed();
    this.markFinal();
  }

  /** Locks the budget even if the user has left the page. */
  private lockLater(id: string): void {
    setTimeout(() => {
      this.bus.publish(budgetLocked, id);
      API.module('tripApprove').updateTripApprove({ id, lockBudget: true }).catch(console.error);
    }, lockAfter);
  }
}
