import { EModifyStatus } from '@api/model/enums';
import { EApproveStatus } from '@models/approval/approval.enums';
import { EBudgetInfoType, EExistStatus, EPlanStatus, EProjectStatus, ETripType } from '@models/trip/trip.enums';
import { daysUntil, inZone } from '@shared/dates';
import { confidential } from '../../access/operations';
import { type Query } from '../../core/query';
import { undecided } from '../../rules/trips/requests';
import { projects } from '../../tables/projects';
import { type Staff } from '../../tables/staffs';
import { tripDetailHotels, tripDetails, tripDetailTraffics, tripPlans } from '../../tables/trips/plans';
import { approves, tripApproves } from '../../tables/trips/requests';
import { placeOf } from '../../world/places';

/** `p` is the page number, counted from 1, and `pz` the page size. */
type PageQuery = Query & { p?: number; pz?: number };

const newestFirst = [['createdAt', 'desc']];
const { NO_BUDGET } = EApproveStatus;
const { HOTEL, OUT_TRIP, BACK_TRIP } = ETripType;

/** Adds the conditions `own`. Without a page size, the query finds all records. */
function within({ p = 1, pz, ...query }: PageQuery, own: object): Query {
  const limit = pz ?? query.limit;
  const offset = query.offset ?? (p - 1) * (limit ?? 0);
  return { order: newestFirst, ...query, where: { $and: [query.where ?? {}, own] }, limit, offset };
}

/** Approval requests of which this person is the current approver, or which this person has approved. */
const asApprover = (id: string) => ({ $or: [{ approveUserId: id }, { approvedUsers: { $like: `%${id}%` } }] });

/** Approval requests that this person has submitted, or couldn't submit without a budget. */
const asApplicant = (id: string) => ({
  submitter: id,
  $or: [{ tripApproveStatus: { $ne: null } }, { status: NO_BUDGET }],
});

/** The number of days until this time, by the calendar of the city. */
const daysLeft = (time: Date, city = '') => daysUntil(inZone(time, placeOf(city)?.timezone));

export default confidential<Staff>({
  getWaitApproveTripNumber: ({ db }, { id }) => db.table(tripApproves).count({ ...undecided(), approveUserId: id }),

  getTripApproveNumber: ({ db }, { id }, { where }: Query) =>
    db.table(tripApproves).count({ $and: [where ?? {}, asApprover(id)] }),

  getTripApprovesByApproverUser: ({ db }, { id }, query: PageQuery) =>
    db.table(tripApproves).find(within(query, asApprover(id))),

  getApproves: ({ db }, { id }, query: PageQuery) => db.table(approves).find(within(query, asApplicant(id))),

  getApproveNumber: ({ db }, { id }, { where }: Query) =>
    db.table(approves).count({ $and: [where ?? {}, asApplicant(id)] }),

  getUsuallyApprove({ db }, { id: submitter }) {
    const counts = new Map<string, number>();
    for (const { approveUser } of db.table(approves).find({ where: { submitter } })) {
      if (approveUser) counts.set(approveUser, (counts.get(approveUser) ?? 0) + 1);
    }
    return [...counts].map(([approve_user, count]) => ({ approve_user, count }));
  },

  getTripPlans: ({ db }, { id: belongTo }, query: Query) =>
    db.table(tripPlans).page({ order: newestFirst, ...query, where: { $and: [query.where ?? {}, { belongTo }] } }),

  /**
   * The journeys or stays that the user can book, sorted by date. Those with an order come later, and those that are
   * over come last.
   */
  getValidTripDetails({ db }, { id: belongTo }, { budgetInfoType }: { budgetInfoType: EBudgetInfoType }) {
    const { WAIT_RESERVE, RESERVED } = EPlanStatus;
    const plans = db
      .table(tripPlans)
      .find({
        where: {
          belongTo,
          status: [WAIT_RESERVE, RESERVED],
          modifyStatus: { $notIn: [EModifyStatus.MODIFIED, EModifyStatus.MODIFYING] },
        },
      })
      // `backAt` is the earliest time for the way home, so the whole day counts.
      .filter(({ backAt, query }) => daysLeft(backAt, query.destinationPlacesInfo.at(-1)?.destinationPlace) >= 0);
    const isHotel = budgetInfoType === EBudgetInfoType.HOTEL;
    const isFlight = budgetInfoType === EBudgetInfoType.FLIGHT;
    return db
      .table(tripDetails)
      .find({
        where: {
          tripPlanId: plans.map(({ id }) => id),
          type: isHotel ? HOTEL : [OUT_TRIP, BACK_TRIP],
          existStatus: EExistStatus.NORMAL,
        },
      })
      .filter(({ budgetInfo }) => isHotel || !!budgetInfo.trafficType === isFlight)
      .map((detail) => {
        const kind = isHotel
          ? db.table(tripDetailHotels).need(detail.id)
          : db.table(tripDetailTraffics).need(detail.id);
        const start = 'checkInDate' in kind ? kind.checkInDate : kind.leaveDate;
        const isOver =
          'checkOutDate' in kind
            ? daysLeft(kind.checkOutDate, kind.city) < 1
            : daysLeft(kind.leaveDate, detail.type === OUT_TRIP ? kind.arrivalCity : kind.deptCity) < 0;
        const rank = isOver ? 2 : Number(!!detail.orderNo);
        return { rank, start: start.getTime(), detail: { ...kind, ...detail } };
      })
      .sort((a, b) => a.rank - b.rank || a.start - b.start)
      .map(({ detail }) => Object.fromEntries(Object.entries(detail)));
  },

  getInUseProjects: ({ db }, { companyId }, { where }: Query = {}) =>
    db.table(projects).find({ where: { $and: [where ?? {}, { companyId, status: { $ne: EProjectStatus.STOP } }] } }),
});
