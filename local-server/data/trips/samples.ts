/*
 * Makes the sample trips of the local server: requests, approvals, plans, items, logs and invoices
 * that agree with one another. For each traveller in `travels`, `makeTrips` turns the counts of
 * each stage into numbered trips, and the number `at` decides almost everything that varies, from
 * places to costs. `makeTrip` builds the request and its approval, and hands approved trips to
 * `goOn`, which adds plan, items and invoices. No random values are used, but the dates are
 * relative to today. Ids are derived from names and numbers, so a new order of stages or people
 * gives other records the same ids.
 */
import { EModifyStatus } from '@api/model/enums';
import { EApproveResult, EApproveStatus } from '@models/approval/approval.enums';
import { EAuditStatus, EInvoiceSourceType, EInvoiceStatus, EPayType } from '@models/trip/invoice.enums';
import { EOrderStatus, EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { type Stored } from '../../core/database';
import { chinaTime, daysAgo, sampleId } from '../../core/samples';
import { departments } from '../departments';
import { people, yunling } from '../people';
import { staffs, type Staff } from '../staffs';
import { codeOf } from './cities';
import { feeOf, type TripDetailInvoice } from './invoices';
import { type TripPlanLog } from './logs';
import { newItems, newPlan, type Item, type TripPlan } from './plans';
import { stages, travels, type Stage, type StageName } from './sample-stages';
import { newApprove, newTripApprove, type Approve, type TripApprove } from './requests';

type Sample<R> = R & Partial<Stored> & { id: string };

/** A trip from its request to its last invoice, as far as it has come. */
interface Trip {
  approve: Sample<Approve>;
  tripApprove?: Sample<TripApprove>;
  plan?: Sample<TripPlan>;
  items: Item[];
  logs: Sample<TripPlanLog>[];
  invoices: Sample<TripDetailInvoice>[];
}

const { WAIT_SUBMIT, SUCCESS, DEAL_DONE, WAIT_PAYMENT, WAIT_TICKET } = EOrderStatus;

const places = ['北京', '深圳', '成都', '上海', '广州', '武汉', '天津', '重庆', '大连', '新加坡'].map(codeOf);
const reasons = [
  '拜访客户并洽谈明年的框架合同',
  '参加行业展会并接待意向客户',
  '到客户现场验收二期交付成果',
  '与当地经销商核对季度销售计划',
  '为新客户的管理层做产品培训',
];

/**
 * The set made last. Callers receive these very objects, so a change by one of them is seen by the
 * others for as long as the set is kept.
 */
let latest: { at: number; trips: Trip[] } | undefined;

/** All sample trips. Tables that are filled together get the same ones. */
export function sampleTrips(): Trip[] {
  // A set is reused for one second. After that a new one is made, so that its dates follow the
  // current day.
  if (!latest || Date.now() - latest.at > 1000) latest = { at: Date.now(), trips: makeTrips() };
  return latest.trips;
}

type Person = Staff & { id: string };

/** What a sample trip is made from. */
interface Sketch {
  /** Tells the trips of one traveller apart. */
  at: number;
  stage: Stage;
  /** Days from today. */
  start: number;
  travellers: Person[];
  /** Who decides first, and who is asked next where there is a second step. */
  head: Person;
  owner: Person;
}

function makeTrips(): Trip[] {
  const everybody = staffs.samples().map((staff) => ({ ...staff, id: staff.id! }));
  const called = (name: string) => everybody.find(({ id }) => id === sampleId('staff', yunling, name))!;
  const owner = called('沈知远');
  // From the id of a department to the id of its manager.
  const heads = new Map(departments.samples().map(({ id, managerId }) => [id, managerId]));
  const headOf = (name: string): Person => {
    const { department } = people.find((person) => person.name === name && person.company === yunling)!;
    const id = heads.get(sampleId('department', yunling, department));
    // The owner can't decide on his own trips, so another person does. In the next line, a manager
    // who travels is skipped in the same way and the owner decides instead.
    if (name === owner.name) return called('顾清扬');
    return everybody.find((staff) => staff.id === id && staff.name !== name) ?? owner;
  };

  return travels.flatMap(([names, counts]) =>
    names.flatMap((name) => {
      // Trips that are over and trips ahead are counted apart, so each kind has its own evenly
      // spaced dates. The third trip that is over starts at -8 - 2 * 3 = -14 days, the third one
      // ahead at 2 + 2 * 2 = 6.
      const nth = { ahead: 0, over: 0 };
      const trips = Object.entries(counts)
        .flatMap(([stage, count]) => Array<Stage>(count).fill(stages[stage as StageName]))
        .map((stage, at) => {
          const start = stage.isOver ? -8 - nth.over++ * 3 : 2 + nth.ahead++ * 2;
          // The trips 4, 9, 14 and so on have companions. The traveller is left out of them, so
          // nobody is listed twice.
          const companions = at % 5 === 4 ? ['李娜娜', '张伟'].filter((each) => each !== name) : [];
          const travellers = [name, ...companions].map(called);
          return makeTrip({ at, stage, start, travellers, head: headOf(name), owner });
        });
      return name === '林晓舟' ? [...trips, ...changesOf(trips, called(name), headOf(name), owner)] : trips;
    }),
  );
}

/** Requests to modify trips that were approved: one waits, one was refused, one has become a trip of its own. */
function changesOf(trips: Trip[], traveller: Person, head: Person, owner: Person): Trip[] {
  // At least three trips must still wait for their reservation, as each outcome below takes an
  // original of its own.
  const originals = trips.filter(({ plan }) => plan?.status === EPlanStatus.WAIT_RESERVE);
  const outcomes = [
    { stage: stages.待审批, modifyStatus: EModifyStatus.MODIFYING },
    { stage: stages.驳回, modifyStatus: EModifyStatus.NORMAL },
    { stage: stages.待预订, modifyStatus: EModifyStatus.MODIFIED },
  ];
  return outcomes.map(({ stage, modifyStatus }, index) => {
    const original = originals[index];
    // The request, its approval and the plan each carry the modify status, so all three must
    // change together.
    for (const record of [original.approve, original.tripApprove!, original.plan!]) record.modifyStatus = modifyStatus;
    // The numbers go on after the traveller's own trips, because the id is derived from name and
    // number. After 12 trips, the changes get 12, 13 and 14.
    const change = makeTrip({
      at: trips.length + index,
      stage,
      start: 20 + index,
      travellers: [traveller],
      head,
      owner,
    });
    // A change that waits or was refused has no plan yet, hence the check.
    for (const record of [change.approve, change.tripApprove!, change.plan]) {
      if (record) record.oldId = original.approve.id;
    }
    change.approve.data.query.modfiyReason = '客户调整了会议时间';
    return change;
  });
}

function makeTrip({ at, stage, start, travellers, head, owner }: Sketch): Trip {
  // A stage that names no request status counts as approved.
  const { request = EApproveStatus.PASS, isSecondStep } = stage;
  const applicant = travellers[0];
  const id = sampleId('trip', applicant.name, at);
  // A trip ahead was requested 1 to 20 days ago. One that is over was requested a week before its
  // start: a start of -8 gives 7 + 8 = 15 days ago.
  const createdAt = daysAgo(start > 0 ? 1 + (at % 20) : 7 - start);
  const decidedAt = new Date(createdAt.getTime() + 5 * 60 * 60 * 1000);
  const stamps = { createdAt, updatedAt: decidedAt };

  const query = application(applicant, at, start, travellers);
  const approve: Trip['approve'] = { ...newApprove(id, query, applicant, travellers), ...stamps, status: request };
  const trip: Trip = { approve, items: [], logs: [], invoices: [] };
  // Without a budget the trip ends here: it gets no approval record, no logs and no plan.
  if (request === EApproveStatus.NO_BUDGET) {
    for (const item of approve.data.budgets) item.price = -1;
    return trip;
  }

  // In the second step the head has already agreed. The owner is then the current approver, and
  // the head moves to `approvedUsers`.
  const approver = isSecondStep ? owner : head;
  const remarks = {
    ...(request === EApproveStatus.REJECT && { approveRemark: '重新安排时间' }),
    ...(request === EApproveStatus.CANCEL && { cancelRemark: '行程有变，重新申请' }),
  };
  Object.assign(approve, { approveUser: approver.id, tripApproveStatus: request }, remarks);
  trip.tripApprove = { ...newTripApprove(approve, approver), ...stamps, ...remarks };
  if (isSecondStep) trip.tripApprove.approvedUsers = head.id;

  // The id contains the number of entries so far, so the order of the calls below decides the ids:
  // 0 for the application, 1 for the decision.
  const log = (userId: string, approveStatus: EApproveResult, createdAt: Date, remark = '') => {
    const id = sampleId('tripPlanLog', approve.id, trip.logs.length);
    trip.logs.push({ id, createdAt, tripPlanId: approve.id, userId, approveStatus, remark });
  };
  log(applicant.id, EApproveResult.WAIT_APPROVE, createdAt);
  // A request in its second step shows the head's consent even if the request as a whole isn't
  // approved yet.
  if (isSecondStep || request === EApproveStatus.PASS) log(head.id, EApproveResult.PASS, decidedAt);
  if (request === EApproveStatus.REJECT) log(head.id, EApproveResult.REJECT, decidedAt, remarks.approveRemark);
  if (request === EApproveStatus.TIMEOUT) log(head.id, EApproveResult.TIMEOUT, decidedAt, '超时未审批');
  if (request === EApproveStatus.PASS) goOn(trip, stage, stamps, at);
  return trip;
}

function application(applicant: Person, at: number, start: number, travellers: Person[]): TripQuery {
  const isLong = at % 4 === 3;
  // The two stops of a long trip always differ, as 4 is no multiple of 9: trip 3 visits places 3
  // and 7. For short trips, steps of 3 through ten places reach every place before one repeats.
  const stops = isLong ? [places[at % 9], places[(at + 4) % 9]] : [places[(at * 3) % places.length]];
  const isProject = at % 6 === 5;
  const payer = isProject
    ? sampleId('project', yunling, 0)
    : sampleId('department', yunling, people.find(({ name }) => name === applicant.name)!.department);
  // `originPlace` is null exactly when `isRoundTrip` is false, as for trip 6. Trip 27 also has the
  // remainder 6, but it is long and keeps its origin.
  return {
    // Some book a hotel only.
    originPlace: at % 7 === 6 && !isLong ? null : codeOf('杭州'),
    isRoundTrip: at % 7 !== 6 || isLong,
    destinationPlacesInfo: stops.map((destinationPlace, index) => {
      // Stops begin three days apart and last one or two days, so they never overlap. With `at` 3
      // and `start` 2, the first runs from day 2 to day 3 and the second from day 5 to day 6.
      const arrival = chinaTime(start + index * 3, 10);
      const departure = chinaTime(start + index * 3 + (at % 3 === 0 ? 1 : 2), 18);
      return {
        destinationPlace,
        leaveDate: arrival,
        goBackDate: departure,
        latestArrivalDateTime: arrival,
        earliestGoBackDateTime: departure,
        isNeedTraffic: true,
        isNeedHotel: true,
        reason: reasons[(at + index) % reasons.length],
      };
    }),
    staffList: travellers.map(({ id }) => id),
    feeCollectedType: Number(isProject),
    feeCollected: payer,
    newCostCenterId: sampleId('costCenter', payer),
    travelPolicyId: applicant.travelPolicyId,
  };
}

/** What became of the trip after it was approved. */
function goOn(trip: Trip, stage: Stage, stamps: { createdAt: Date; updatedAt: Date }, at: number): void {
  const { approve } = trip;
  // The stage comes last, so its values win over those of a new plan. `trip.plan` is this same
  // object, and the sums added below reach it.
  const plan = { ...newPlan(approve), ...stamps, ...stage.plan };
  trip.plan = plan;
  trip.items = newItems(plan, approve.data.budgets);
  const { bookings = [WAIT_SUBMIT] } = stage;

  trip.items.forEach(({ detail }, index) => {
    detail.createdAt = stamps.createdAt;
    const isSubsidy = detail.type === ETripType.SUBSIDY;
    // Adding `at` shifts the pattern from trip to trip. With two bookings, trip 0 begins with the
    // first and trip 1 with the second. Subsidies are never booked.
    const reserveStatus = isSubsidy ? WAIT_SUBMIT : bookings[(at + index) % bookings.length];
    // A status set by the stage wins over one that follows from the reservation. In all other
    // cases the item keeps the status from `newItems`.
    if (stage.detail !== undefined) detail.status = stage.detail;
    else if (reserveStatus === SUCCESS) detail.status = ETripDetailStatus.EXECUTABLE;
    else if (reserveStatus === WAIT_TICKET) detail.status = ETripDetailStatus.WAIT_TICKET;
    detail.reserveStatus = reserveStatus;
    if ([SUCCESS, DEAL_DONE, WAIT_PAYMENT, WAIT_TICKET].includes(reserveStatus)) {
      detail.orderNo = `${plan.planNo}${String(index).padStart(2, '0')}`;
      plan.orderNoes.push(detail.orderNo);
    }
    if (reserveStatus === SUCCESS || reserveStatus === DEAL_DONE || (isSubsidy && stage.isOver)) {
      detail.payType = isSubsidy || index % 3 === 2 ? EPayType.PERSONAL_PAY : EPayType.COMPANY_PAY;
      // Every fifth trip costs more than planned: a budget of 1000 becomes 1100, otherwise 850.
      detail.expenditure = Math.round(detail.budget * (at % 5 === 0 ? 1.1 : 0.85));
      if (detail.payType === EPayType.PERSONAL_PAY) detail.personalExpenditure = detail.expenditure;
    }
    // Runs for items without costs too, so `newItems` and `newPlan` must have set these amounts to
    // numbers.
    plan.expenditure += detail.expenditure;
    plan.personalExpenditure += detail.personalExpenditure;

    // One trip has the many small receipts that make a second page.
    const count = stage.invoices ? (isSubsidy && stage.plan?.auditStatus === EAuditStatus.AUDITING ? 24 : 1) : 0;
    for (let nth = 0; nth < count; nth++) {
      // Goes through the stage's statuses in turn, starting one further for each item. The loop
      // doesn't run without `stage.invoices`, which makes the assertions hold.
      const status = stage.invoices![(index + nth) % stage.invoices!.length];
      trip.invoices.push({
        id: sampleId('invoice', detail.id, nth),
        createdAt: plan.backAt,
        tripDetailId: detail.id,
        belongTo: plan.belongTo,
        sourceType: EInvoiceSourceType.MANUALLY_ADD,
        type: feeOf(detail),
        payType: detail.payType,
        invoiceDateTime: plan.backAt,
        totalMoney: Math.round(detail.expenditure / count),
        remark: '',
        status,
        auditRemark: status === EInvoiceStatus.AUDIT_FAIL ? '发票不清晰，请重新上传' : '',
      });
    }
  });
  if (plan.isCommit) plan.commitTime = new Date(plan.backAt.getTime() + 24 * 60 * 60 * 1000);
  // Copies `commitTime`, so it has to come after the line that sets it.
  if (plan.auditStatus === EAuditStatus.INVOICE_PASS) plan.allInvoicesPassTime = plan.commitTime;
}
