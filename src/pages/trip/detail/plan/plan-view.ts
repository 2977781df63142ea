import { EModifyStatus } from '@api/model/enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { type TripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import {
  EOrderStatus,
  EPageType,
  EPlanStatus,
  ETripDetailStatus,
  ETripType,
  ticketedStates,
} from '@models/trip/trip.enums';
import { isReplaced, isSettled, spentOn } from '@pages/trip/list';
import { asList } from '@shared/as-record';
import { isBeforeToday } from '@shared/dates';
import { sumMoney } from '@shared/money';
import { MoneyPipe } from '@ui/pipes/numbers.pipes';

/** The data that decides about the buttons and amounts on a trip plan's page. */
export interface PlanState {
  tripPlan: Pick<TripPlan, 'status' | 'auditStatus' | 'modifyStatus' | 'oldId' | 'backAt' | 'budget'>;
  details: readonly Pick<TripDetail, 'type' | 'status' | 'reserveStatus' | 'expenditure'>[];
  /** Whether the user applied for the trip. Others can't change the trip. */
  isOwn: boolean;
  takesPart: boolean;
  /** Whether the user has just cancelled the trip, which loaded records may not show yet. */
  isCalledOff?: boolean;
}

export interface Figure {
  label: string;
  amount: string;
  tone?: 'mark' | 'done' | 'warn' | 'cf-quiet';
}

export interface Control {
  text: string;
  operation: Operation;
  look: string;
}

export type Operation = keyof typeof controls;

const controls = {
  openReplacement: { text: '查看新行程', look: '' },
  cancelTrip: { text: '撤销申请', look: 'quiet' },
  editTrip: { text: '修改行程', look: 'quiet' },
  modifyApproveList: { text: '查看修改记录', look: 'quiet' },
  cancelModify: { text: '撤回修改', look: 'quiet' },
  approveTripPlan: { text: '提交审核', look: '' },
  makeSpendReport: { text: '打印报销单', look: '' },
  finishTripPlan: { text: '完成行程', look: 'quiet' },
  routeToInvoice: { text: '我要报销', look: '' },
};

export const opensPage = (operation: Operation): boolean =>
  ['openReplacement', 'editTrip', 'modifyApproveList', 'routeToInvoice'].includes(operation);

/** Whether everybody can use this operation, not only the applicant. */
const isForAll = (operation: Operation): boolean => ['openReplacement', 'modifyApproveList'].includes(operation);
const isForCompanions = (operation: Operation): boolean => operation === 'routeToInvoice';

const { CANCEL, COMPLETE, EXPIRED, WAIT_RESERVE } = EPlanStatus;

/** `view` is an `EPageType`, or NaN if the page was opened without one. */
export function controlsOf({ tripPlan, details, isOwn, takesPart, isCalledOff }: PlanState, view: number): Control[] {
  const { status, auditStatus, modifyStatus, oldId, backAt } = tripPlan;
  if (!status) return [];
  if (isReplaced(tripPlan)) return [{ operation: 'openReplacement', ...controls.openReplacement }];
  const bookable = details.filter(({ type }) => type !== ETripType.SUBSIDY);
  const isUnbooked = bookable.every(
    (each) => each.status === ETripDetailStatus.WAIT_RESERVE && each.reserveStatus === EOrderStatus.WAIT_SUBMIT,
  );
  const isTicketed = bookable.every(({ reserveStatus }) => ticketedStates.includes(reserveStatus));
  const isOver = isBeforeToday(backAt);
  const isRunning = view === EPageType.PLAN && !isOver;
  const isModifying = modifyStatus === EModifyStatus.MODIFYING;

  const shown: Record<Operation, boolean> = {
    openReplacement: false,
    cancelTrip: isRunning && !isModifying && status === WAIT_RESERVE && isUnbooked && !isCalledOff,
    editTrip: isRunning && !isModifying && status !== CANCEL,
    modifyApproveList: isRunning && (isModifying || !!oldId),
    cancelModify: isRunning && isModifying,
    approveTripPlan: view === EPageType.INVOICE && auditStatus === EAuditStatus.WAIT_COMMIT,
    makeSpendReport: view === EPageType.INVOICE && auditStatus === EAuditStatus.INVOICE_PASS,
    finishTripPlan: isOver && isTicketed && auditStatus === EAuditStatus.NO_NEED_AUDIT && status !== COMPLETE,
    routeToInvoice: view === EPageType.PLAN && status === EXPIRED,
  };
  return (Object.keys(controls) as Operation[])
    .filter((operation) => shown[operation])
    .filter((operation) => isOwn || isForAll(operation) || (takesPart && isForCompanions(operation)))
    .map((operation) => ({ operation, ...controls[operation] }));
}

/** Whether a booking from before the modification no longer belongs to any item of the trip. */
export function hasMisfits(
  { oldId, orderNoes, status }: Pick<TripPlan, 'oldId' | 'orderNoes' | 'status'>,
  details: readonly Pick<TripDetail, 'orderNo'>[],
): boolean {
  if (!oldId || status === CANCEL) return false;
  const numbers = details.map(({ orderNo }) => orderNo);
  return asList<string>(orderNoes).some((each) => !numbers.includes(each));
}

/** The amounts at the top of the page, "--" until they are loaded. */
export function figuresOf({ tripPlan, details }: Partial<PlanState>, view: number): Figure[] {
  if (view !== EPageType.PLAN && view !== EPageType.INVOICE) return [];
  const { status, budget } = tripPlan ?? {};
  const isPlanView = view === EPageType.PLAN;
  const totalPrice = tripPlan && spentOn(details, { subsidies: isSettled(tripPlan, view) });

  const whole: Figure = { label: '总预算', amount: grouped(budget) };
  if (status === CANCEL) return [isPlanView ? whole : { ...whole, tone: 'cf-quiet' }];
  const spent = (label: string): Figure => ({ label, amount: grouped(totalPrice), tone: 'mark' });
  if (status !== COMPLETE) return [whole, spent(isPlanView ? '预订总价' : '报销金额')];
  if (totalPrice === undefined) return [whole, spent('实际支出')];

  const left = sumMoney([budget, -totalPrice]);
  const amount = `￥${new MoneyPipe().transform(Math.abs(left))}`;
  const difference: Figure =
    left >= 0 ? { label: '节省', amount, tone: 'done' } : { label: '超支', amount, tone: 'warn' };
  return [whole, spent('实际支出'), difference];
}

const withCommas = new Intl.NumberFormat('en-US', { maximumFractionDigits: 2 });

function grouped(amount: number | undefined): string {
  return amount == null ? '--' : `￥${withCommas.format(amount)}`;
}
