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
import { complaintsOf, hasRoute, needsTraffic, tripToQuery } from './trip-checks';
import { TripForm } from './trip-form';

/** How a submission has ended. After `stopped` the user stays on the form and reads the messages. */
export type Outcome =
  | { end: 'stopped'; messages: string[] }
  | { end: 'noBudget'; approveId?: string }
  | { end: 'submitted'; approveId: string };

/** The server has that trip, perhaps long after the user has given up waiting for it. */
export const tripHandedIn = topic<TripDefine>('trip:handedIn');

const stopped = (...messages: string[]): Outcome => ({ end: 'stopped', messages });

/** Takes the form's record to the approver. Only an application that has arrived there empties the form. */
@Injectable()
export class TripSubmission {
  private readonly form = inject(TripForm);
  private readonly server = inject(ApplicationService);
  private readonly drafts = inject(TripDraftService);
  private readonly user = inject(CommonDataService);
  private readonly bus = inject(EventBus);

  /**
   * Begins once the record is `settled`; where that has come to nothing, the user knows. Fails with the server's
   * refusal; form and stored record then stay as they are. `tell` shows that the application has arrived: only what lies over the form lets it be emptied.
   */
  async submit(settled?: Promise<boolean>, tell?: (approveId: string) => Promise<unknown>): Promise<Outcome> {
    const { form } = this;
    // Read at once: the modification ends with the form, and this would go on as a new trip.
    const { trip, modification } = form;
    if ((await settled) === false) return stopped();
    let token = (await this.user.getToken())?.token;
    if (token) {
      await this.server.refreshToken(token);
      // Where it was refused, there is another one by now.
      token = (await this.user.getToken())?.token;
    }

    trip.staffList = form.travellersIds;
    if (!hasRoute(trip)) return stopped();
    const complaints = complaintsOf(trip, !form.payer.companyHasApprovalProcess);
    if (complaints.length) return stopped(...complaints);
    trip.traffic = needsTraffic(trip);
    const query = tripToQuery(trip, modification);

    this.drafts.keep(trip);
    const [ofPeople, isAllowed] = await Promise.all([
      form.complaintsOfPeople(trip),
      this.server.policyAllows(form.currentStaff, query),
    ]);
    if (ofPeople.length) return stopped(...ofPeople);
    if (!isAllowed) return stopped('您的差旅标准没有国际设置，请联系管理员');
    const outcome = await this.send(query, token).catch(async (error) => {
      // A budget takes its time, and somebody may have left meanwhile.
      const reasons = isUnanswered(error) ? [] : await form.complaintsOfPeople(trip);
      if (!reasons.length) throw error;
      return stopped(...reasons);
    });
    if (outcome.end === 'submitted') {
      form.isHandedIn = true;
      this.drafts.forget(trip);
      this.bus.publish(tripHandedIn, trip);
      await tell?.(outcome.approveId);
      form.resetTrip();
      form.destoryModfiyTripFlag();
    }
    return outcome;
  }

  private async send(query: TripQuery, token: string | undefined): Promise<Outcome> {
    const approveId = await this.server.askForBudget(query, token).catch((error) => {
      // Any other refusal says in its own words what is wrong.
      if (error?.code !== ERR.TRAVEL_BUDGET_NOT_FOUND.code) throw error;
    });
    if (!approveId) return { end: 'noBudget' };
    const total = await this.server.budgetOf(approveId);
    // Whoever was told that no budget came is at the form again.
    failIfGivenUp();
    // A trip that costs nothing has nothing to approve.
    if (total > 0) await this.server.handOver(approveId, query.approveUser);
    getSession().travellerIds = [];
    if (total < 0) return { end: 'noBudget', approveId };
    return { end: 'submitted', approveId };
  }
}
