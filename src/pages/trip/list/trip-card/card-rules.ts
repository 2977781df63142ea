/*
 * Decides what a trip card shows and whether its items can be booked. `cardParts` picks the
 * visible parts from the plan's status, `totalsOf` works out the figures for cards with totals,
 * and `canReserve` and `timeText` deal with single items. The functions keep no state: the caller
 * passes `timeIn` and must have the cities prepared for it. Dates are converted to the local time
 * of a place before days are compared or counted.
 */
import { EModifyStatus } from '@api/model/enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPlanStatus, ETripType } from '@models/trip/trip.enums';
import { type Tag, type TimeIn, placeCode } from '@pages/trip/blocks';
import { daysBetween, daysUntil, formatDate } from '@shared/dates';
import { sumMoney } from '@shared/money';
import { takesBookings, timesOf } from '../plan-details';

type Plan = Pick<TripPlan, 'status' | 'auditStatus' | 'modifyStatus' | 'oldId'>;

export interface CardParts {
  state?: Tag;
  modification?: Tag;
  /** Only shown if the company uses budgets. */
  amount?: 'budget' | 'reimbursement';
  totals: boolean;
  /** Whether the card lists the items to book. */
  lines: boolean;
}

const { CANCEL, WAIT_RESERVE, RESERVED, COMPLETE, EXPIRED } = EPlanStatus;

/**
 * A status without an entry, such as `NO_BUDGET`, gives a card without a state tag.
 */
const planTags: Partial<Record<EPlanStatus, Tag>> = {
  [CANCEL]: { text: '已撤销', tone: 'off' },
  [WAIT_RESERVE]: { text: '待预订', tone: 'mark' },
  [RESERVED]: { text: '已预订', tone: '' },
  [COMPLETE]: { text: '已完成', tone: 'done' },
  [EXPIRED]: { text: '已失效', tone: 'off' },
};

const auditTags: Partial<Record<EAuditStatus, Tag>> = {
  [EAuditStatus.AUDITING]: { text: '审核中', tone: '' },
  [EAuditStatus.INVOICE_NOT_PASS]: { text: '审核不通过', tone: 'warn' },
  [EAuditStatus.INVOICE_PASS]: { text: '已完成', tone: 'done' },
  [EAuditStatus.WAIT_COMMIT]: { text: '待传票', tone: 'mark' },
  [EAuditStatus.WAIT_UPLOAD]: { text: '待传票', tone: 'mark' },
};

export function cardParts({ status, auditStatus, modifyStatus, oldId }: Plan, isForInvoices: boolean): CardParts {
  if (isForInvoices) {
    const totals = auditStatus === EAuditStatus.INVOICE_PASS;
    // A plan with status `COMPLETE` whose invoices were not passed shows neither an amount nor
    // totals, just its tag.
    const amount = totals || status === COMPLETE ? undefined : 'reimbursement';
    return { state: auditTags[auditStatus], amount, totals, lines: false };
  }
  const totals = status === RESERVED || status === COMPLETE;
  let modification: Tag | undefined;
  // A running modification hides an earlier one: with both `MODIFYING` and an `oldId`, the card
  // says that the change is being approved.
  if (modifyStatus === EModifyStatus.MODIFYING) modification = { text: '修改审批中', tone: 'mark' };
  else if (oldId) modification = { text: '修改已同意', tone: 'done' };
  return {
    state: planTags[status],
    modification,
    amount: totals ? undefined : 'budget',
    totals,
    lines: status === WAIT_RESERVE,
  };
}

/** `amount` is in yuan. */
export interface Figure {
  label: string;
  amount?: number;
  tone: Tag['tone'];
}

/** The last figure, the difference, isn't known until the trip is over. */
export function totalsOf(budget: number, spent: number | undefined, isOver: boolean): Figure[] {
  // Unknown costs count as 0 here, so a budget of 1000 leaves 1000 and selects the label for
  // savings. The amount itself stays undefined.
  const left = sumMoney([budget, -(spent ?? 0)]);
  // The label tells savings from overspending, so the amount drops its sign: 500 minus 650.5
  // leaves -150.5, shown as 150.5 over budget.
  const amount = isOver && spent !== undefined ? Math.abs(left) : undefined;
  return [
    { label: '总预算(￥)', amount: budget ?? 0, tone: '' },
    { label: isOver ? '实际支出(￥)' : '预订总价(￥)', amount: spent, tone: 'mark' },
    left >= 0 ? { label: '节省(￥)', amount, tone: 'done' } : { label: '超支(￥)', amount, tone: 'warn' },
  ];
}

/**
 * A journey or hotel stay can be booked until its last day ends in the destination's time zone. For the way home, the
 * departure city's time zone counts.
 */
export function canReserve(item: AnyTripDetail, plan: Pick<Plan, 'modifyStatus'>, timeIn: TimeIn): boolean {
  // Plans that are being modified or have been replaced take no bookings, whatever the date.
  if (!takesBookings(plan)) return false;
  switch (item.type) {
    case ETripType.HOTEL:
      // The last day itself gives 0 and still counts. For a missing date the comparison must be
      // false, which holds for NaN or undefined but not for null.
      return daysUntil(timeIn(item.city, item.checkOutDate)) >= 0;
    case ETripType.OUT_TRIP:
      return daysUntil(timeIn(placeCode(item.arrivalCity), item.leaveDate)) >= 0;
    case ETripType.BACK_TRIP:
      return daysUntil(timeIn(placeCode(item.deptCity), item.leaveDate)) >= 0;
    default:
      return false;
  }
}

const day = 'MM月DD日';

/** Times are in the destination's time zone. Nights are counted by calendar days. */
export function timeText(item: AnyTripDetail, plan: TripPlan, timeIn: TimeIn): string {
  const { latestArrivalDateTime, earliestGoBackDateTime } = timesOf(item, plan, timeIn);
  if (item.type === ETripType.OUT_TRIP) return `最晚到达：${formatDate(latestArrivalDateTime, `${day} HH:mm`)}`;
  if (item.type === ETripType.BACK_TRIP) return `最早离开：${formatDate(earliestGoBackDateTime, `${day} HH:mm`)}`;
  if (item.type !== ETripType.HOTEL) return '';
  // Both ends are converted before counting, because the same two moments can fall on different
  // dates in another zone.
  const [first, last] = [item.checkInDate, item.checkOutDate].map((time) => timeIn(item.city, time));
  // A stored `duringDays` wins unless it is 0 or missing. December 29 to 30 gives 1, and dates
  // that can't be compared give 0 instead of NaN.
  const nights = item.duringDays || daysBetween(first, last) || 0;
  return `入住日期：${formatDate(first, day)}-${formatDate(last, day)} ${nights}晚`;
}
