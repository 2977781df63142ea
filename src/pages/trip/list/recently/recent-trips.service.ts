import { Injectable, inject } from '@angular/core';
import { HostApi, type Reply, dataOf } from '@api/http/host-api';
import { HideService } from '@api/http/rest.services';
import { EModifyStatus } from '@api/model';
import { EApproveStatus } from '@models/approval/approval.enums';
import { type Approve } from '@models/approval/approve';
import { ModelsService } from '@models/models.service';
import { type Staff } from '@models/staff/staff';
import { EDisplayPlace } from '@models/staff/staff.enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPlanStatus } from '@models/trip/trip.enums';
import { isBeforeToday, now } from '@shared/dates';
import { type ListPage, pagerPages } from '@shared/paged-list';
import { urlPath } from '@shared/url-path';
import { RecentlyTripType, type TripCard, cardOf } from './trip-card';

const { MODIFIED, MODIFYING } = EModifyStatus;

const lastMonth = () => ({ $lte: now().toDate(), $gte: now().subtract(1, 'month').format('YYYY-MM-DD HH:mm:ss') });

/** Whether the trip is over and needs invoices. Such a trip has no card for booking. */
const waitsForInvoices = ({ auditStatus, backAt }: TripPlan) =>
  auditStatus === EAuditStatus.WAIT_UPLOAD && isBeforeToday(backAt);

/** Unfinished approval requests and trips that are at most a month old. */
@Injectable({ providedIn: 'root' })
export class RecentTripsService {
  private readonly models = inject(ModelsService);
  private readonly hidden = inject(HideService);
  private readonly host = inject(HostApi);

  /** Approval requests that wait for a decision or were rejected. */
  async getWAIT_APPROVE(staff: Staff): Promise<ListPage<TripCard>> {
    const tripApproveStatus = [EApproveStatus.WAIT_APPROVE, EApproveStatus.REJECT];
    const requests = (await staff.getApproves({ where: { tripApproveStatus, createdAt: lastMonth() } })) ?? [];
    const outdated = await Promise.all(requests.map((request) => !request || this.isOutdated(request)));
    const shown = requests.filter((_, index) => !outdated[index]);
    return { items: shown.map((request) => cardOf(request, RecentlyTripType.WAIT_APPROVE)) };
  }

  /** Trips to book. */
  async getWAIT_Order(staff: Staff): Promise<ListPage<TripCard>> {
    const where = {
      status: [EPlanStatus.WAIT_RESERVE, EPlanStatus.RESERVED],
      modifyStatus: { $notIn: [MODIFIED, MODIFYING] },
      createdAt: lastMonth(),
    };
    const search = staff.getTripPlans({ where, limit: 10, order: [['created_at', 'desc']] });
    return pagerPages(search, (plan) =>
      waitsForInvoices(plan) ? undefined : cardOf(plan, RecentlyTripType.WAIT_ORDER),
    );
  }

  /** Trips that are over and wait for invoices. */
  async getWAIT_UPLOAD(staff: Staff): Promise<ListPage<TripCard>> {
    const where = {
      auditStatus: EAuditStatus.WAIT_UPLOAD,
      modifyStatus: { $ne: MODIFIED },
      backAt: { $lt: now().startOf('day').format() },
      createdAt: lastMonth(),
    };
    return pagerPages(staff.getTripPlans({ where, limit: 10 }), (plan) =>
      plan.displayStatus === 0 ? undefined : cardOf(plan, RecentlyTripType.UPLOAD),
    );
  }

  /** The hidden cards, by `TripCard.key`. */
  async checkDisplay(): Promise<Record<string, unknown>> {
    return (
      dataOf(await this.hidden.checkDisplay<Reply<Record<string, unknown>>>(urlPath`/api/v1/app/isDisplayCheck`)) ?? {}
    );
  }

  async hideItem(staff: Staff, { record, type }: TripCard): Promise<void> {
    const body = { staffid: staff.id, hideItemId: record.id, type, displayPlace: EDisplayPlace.HOME_PAGE };
    dataOf(await this.hidden.hideItem<Reply>(urlPath`/api/v1/app/hideItem`, body));
  }

  /** The recommended travel plan that the user has accepted. If the server refuses, `msg` or `err` says why. */
  getAdoptedSolution(tripId: string): Promise<Reply<unknown[]> & { err?: string }> {
    return this.host.raw.get(urlPath`/api/v1/recommend/getAdoptedSolution/${tripId}`);
  }

  /** Whether this is a rejected modification that a newer one has followed. */
  private async isOutdated({ id, oldId, status, createdAt }: Approve): Promise<boolean> {
    if (!oldId || status !== EApproveStatus.REJECT) return false;
    const since = (await this.models.approve.get(id))?.createdAt ?? createdAt;
    return (await this.models.approve.find({ where: { oldId, createdAt: { $gt: since } } })).length > 0;
  }
}
