import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { getSession } from '@api/rpc/client';
import { CommonDataService } from '@app/services/common-data.service';
import { type TripQuery } from '@models/trip/trip-query';
import { isUnanswered } from '@shared/error-text';
import { EventBus, topic } from '@shared/event-bus';
import { failIfGivenUp } from '@shared/work';
import { type TripDefine } from '../trip-define';
import { TripDraftService } from '../trip-draft.service';
import { ApplicationService } from './application.service';
import { problemsOf, hasRoute, needsTraffic, tripToQuery } from './trip-checks';
import { TripForm } from './trip-form';

/** After `stopped`, the user stays on the form and sees the messages. */
export type Outcome =
  | { end: 'stopped'; messages: string[] }
  | { end: 'noBudget'; approveId?: string }
  | { end: 'submitted'; approveId: string };

/** Published when the server has accepted a trip, even long after a timeout. */
export const tripSubmitted = topic<TripDefine>('trip:handedIn');

const stopped = (...messages: string[]): Outcome => ({ end: 'stopped', messages });

/** Submits the trip in the form to the approver. */
@Injectable()
export class TripSubmission {
  private readonly form = inject(TripForm);
  private readonly server = inject(ApplicationService);
  private readonly drafts = inject(TripDraftService);
  private readonly user = inject(CommonDataService);
  private readonly bus = inject(EventBus);

  /**
   * Rejects if the server refuses the trip. The form then keeps its data.
   *
   * First waits for `settled`, an unfinished change of the payer, and stops if the change fails. `tell` opens the
   * success page over the form. After that, the form is emptied.
   */
  async submit(settled?: Promise<boolean>, tell?: (approveId: string) => Promise<unknown>): Promise<Outcome> {
    const { form } = this;
    // Read `modification` before the first `await`, because the form drops it when the user leaves. The trip would then
    // be sent as a new one.
    const { trip, modification } = form;
    if ((await settled) === false) return stopped();
    let token = (await this.user.getToken())?.token;
    if (token) {
      await this.server.refreshToken(token);
      // The refresh may have replaced the token.
      token = (await this.user.getToken())?.token;
    }

    trip.staffList = form.travellersIds;
    if (!hasRoute(trip)) return stopped();
    const complaints = problemsOf(trip, !form.payer.companyHasApprovalProcess);
    if (complaints.length) return stopped(...complaints);
    trip.traffic = needsTraffic(trip);
    const query = tripToQuery(trip, modification);

    this.drafts.keep(trip, !modification);
    const [ofPeople, isAllowed] = await Promise.all([
      form.checkPeople(trip),
      this.server.policyAllows(form.currentStaff, query),
    ]);
    if (ofPeople.length) return stopped(...ofPeople);
    if (!isAllowed) return stopped('您的差旅标准没有国际设置，请联系管理员');
    const outcome = await this.send(query, token).catch(async (error) => {
      if (isUnanswered(error)) throw error;
      await form.checkPayer(trip).catch(console.error);
      // The budget takes some time, and somebody may have left the company since the first check.
      const reasons = await form.checkPeople(trip);
      if (!reasons.length) throw error;
      return stopped(...reasons);
    });
    if (outcome.end === 'submitted') {
      form.isSubmitted = true;
      this.drafts.forget(trip);
      this.bus.publish(tripSubmitted, trip);
      await tell?.(outcome.approveId);
      form.resetTrip();
      form.destoryModfiyTripFlag();
    }
    return outcome;
  }

  private async send(query: TripQuery, token: string | undefined): Promise<Outcome> {
    const approveId = await this.server.askForBudget(query, token).catch((error) => {
      // Other errors have a text that tells the user what is wrong.
      if (error?.code !== ERR.TRAVEL_BUDGET_NOT_FOUND.code) throw error;
    });
    if (!approveId) return { end: 'noBudget' };
    const total = await this.server.budgetOf(approveId);
    // After a timeout, the user is back on the form, so the trip must not be submitted any more.
    failIfGivenUp();
    // A trip without costs needs no approval.
    if (total > 0) await this.server.submitToApprover(approveId, query.approveUser);
    getSession().travellerIds = [];
    if (total < 0) return { end: 'noBudget', approveId };
    return { end: 'submitted', approveId };
  }
}
