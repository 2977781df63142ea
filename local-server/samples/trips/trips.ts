/*
 * Builds complete sample trips, from the request through its approval to bookings, spending and
 * invoices. `makeTrips` decides who travels, when and with whose approval, and passes a sketch to
 * `makeTrip`, which adds records as far as the trip's stage goes. Variation comes from the trip's
 * number and the traveller's position instead of chance, so the same trips appear each time, with
 * dates relative to today. The finished trips are shared for a moment, so that all tables are
 * filled from the same objects.
 */
import { EModifyStatus } from '@api/model/enums';
import { APPROVE_LOG_TEXT, EApproveResult, EApproveStatus } from '@models/approval/approval.enums';
import { EAuditStatus, EInvoiceSourceType, EInvoiceStatus, EPayType } from '@models/trip/invoice.enums';
import { type TripQuery } from '@models/trip/trip-query';
import { EOrderStatus, EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { type Stored } from '../../core/database';
import { chinaTime, daysAgo, sampleId } from '../../core/samples';
import { landmarks } from '../../maps/places';
import { feeOf } from '../../rules/trips/invoices';
import { newItems, newPlan } from '../../rules/trips/plans';
import { newApprove, newTripApprove } from '../../rules/trips/requests';
import { type Staff } from '../../tables/staffs';
import { type TripDetailInvoice } from '../../tables/trips/invoices';
import { type TripPlanLog } from '../../tables/trips/logs';
import { type Item, type TripPlan } from '../../tables/trips/plans';
import { type Approve, type TripApprove } from '../../tables/trips/requests';
import { cityOf, codeOf } from '../../world/cities';
import { departmentSamples } from '../departments';
import { people, yunling } from '../people';
import { staffSamples } from '../staffs';
import { sampleTermsOf } from '../travel-policies';
import { onTheRoad, type Stage, type StageName, stages, travels } from './stages';

/**
 * The id is required here, because logs, invoices and changes refer to it.
 */
type Sample<R> = R & Partial<Stored> & { id: string };

/**
 * All records that belong to one request. How many there are depends on how far the trip has come.
 */
interface Trip {
  approve: Sample<Approve>;
  /**
   * Absent if there was no budget, because such a request never reaches an approver.
   */
  tripApprove?: Sample<TripApprove>;
  /**
   * Exists once the request was approved, even if the trip was cancelled later. Without it, there
   * are no items and no invoices.
   */
  plan?: Sample<TripPlan>;
  items: Item[];
  logs: Sample<TripPlanLog>[];
  invoices: Sample<TripDetailInvoice>[];
}

const { WAIT_SUBMIT, SUCCESS, DEAL_DONE, WAIT_PAYMENT, WAIT_TICKET } = EOrderStatus;

/**
 * The order matters, because trips pick their destination by position. 厦门 is last, and the trips
 * of some travellers leave it out.
 */
const places = ['北京', '深圳', '成都', '上海', '广州', '武汉', '天津', '重庆', '大连', '厦门'].map(codeOf);
const reasons = [
  '拜访客户并洽谈明年的框架合同',
  '参加行业展会并接待意向客户',
  '到客户现场验收二期交付成果',
  '与当地经销商核对季度销售计划',
  '为新客户的管理层做产品培训',
];

/**
 * Shared by the callers within one synchronous run, and undefined between runs.
 */
let latest: Trip[] | undefined;

/** Makes the trips only once for all tables that are filled at the same time. */
export function sampleTrips(): Trip[] {
  // The microtask runs after the current synchronous code, so the trips are kept until then. The
  // next filling makes new ones with fresh dates.
  if (!latest) queueMicrotask(() => (latest = undefined));
  return (latest ??= makeTrips());
}

type Person = Staff & { id: string };

/** A traveller's company, department and approvers. */
interface Setting {
  /**
   * The company's full name, from which ids are made.
   */
  company: string;
  /** The department's id. */
  department: string;
  /** `head` is the first approver. Some trips have a second one, `owner`. */
  head: Person;
  owner: Person;
  /** Differs between colleagues, so they travel to different places on different days. */
  variety: number;
}

/** The data from which a sample trip is made. */
interface Sketch extends Setting {
  /** The trip's number among the trips of its traveller. */
  at: number;
  /**
   * Says which records the trip gets and in which states.
   */
  stage: Stage;
  /** The first day of the trip, in days from today. */
  start: number;
  /**
   * The first one is the applicant, whose id or name goes into the trip's id.
   */
  travellers: Person[];
  /** The destination's city id. Absent: any city. */
  place?: string;
}

function makeTrips(): Trip[] {
  const everybody = staffSamples.records().map((staff) => ({ ...staff, id: staff.id! }));
  // From a department's id to the staff id of its manager.
  const heads = new Map(departmentSamples.records().map(({ id, managerId }) => [id, managerId]));

  const planned = travels.flatMap(([names, counts, company = yunling]) => {
    const colleagues = people.filter((person) => person.company === company);
    // The company is part of the id, so 沈知远 is found as the staff member of the right company. A
    // name that isn't in the people list would give undefined in spite of the `!`.
    const called = (name: string) => everybody.find(({ id }) => id === sampleId('staff', company, name))!;
    const owner = called(colleagues[0].name);

    return names.flatMap((name, variety) => {
      const department = sampleId('department', company, colleagues.find((each) => each.name === name)!.department);
      // Nobody approves their own trips. A department's manager goes to the owner, and the owner
      // to the second person of the company, so 顾清扬 decides about the trips of 沈知远 in 云岭.
      const above = everybody.find((staff) => staff.id === heads.get(department) && staff.name !== name) ?? owner;
      const head = name === owner.name ? called(colleagues[1].name) : above;
      const setting = { company, department, head, owner, variety };
      // Future and past trips are counted separately, so that each group gets its own sequence of
      // dates.
      const nth = { ahead: 0, over: 0 };
      // Trips are numbered across the stages in the order of the counts. For 林晓舟, 待预订 takes 12 to
      // 18 and 部分预订 19 to 24. Other samples refer to her trips by these numbers, such as 21, so
      // changed counts or a new order would lead them to trips in other stages.
      const trips = Object.entries(counts)
        .flatMap(([stage, count]) => Array<Stage>(count).fill(stages[stage as StageName]))
        .map((stage, at) => {
          // Past trips start 8, 11, 14 days ago and so on. The longest lasts five days, so even
          // the latest has ended. Future ones start every second day: from day 2 for the first
          // traveller of a row, from day 3 for the next.
          const start = stage.isOver ? -8 - nth.over++ * 3 : 2 + (variety % 11) + nth.ahead++ * 2;
          // This traveller goes alone, because his colleagues' travel policy allows no trips abroad.
          const place = name === '周明轩' && at === 4 ? codeOf('新加坡') : undefined;
          // The companions work for 云岭, so trips of other companies can't include them.
          const companions = at % 5 === 4 && company === yunling && !place ? ['李娜娜', '张伟'] : [];
          // The set keeps a companion who is also the applicant from being listed twice.
          const travellers = [...new Set([name, ...companions])].map(called);
          return makeTrip({ at, stage, start, travellers, place, ...setting });
        });
      if (name !== '林晓舟') return trips;
      // The changes are made before they are added, so they see the 61 trips from the stages and
      // take the numbers 61 to 63.
      trips.push(...changesOf(trips, called(name), setting));
      // Has to be worked out after the push above, so that its number, 64, is still free. It
      // starts four days ago and lasts two.
      const justOver = { at: trips.length, stage: stages.刚结束, start: -4, travellers: [called(name)] };
      return [...trips, makeTrip({ ...justOver, ...setting })];
    });
  });

  const called = (name: string) => everybody.find(({ id }) => id === sampleId('staff', yunling, name))!;
  // With the numbers 1 and 2 and a variety of 0, these trips have one stop and last two days. One
  // that started yesterday therefore ends tomorrow and is under way today.
  const underWay = onTheRoad.map(([names, city, start], index) => {
    const travellers = names.split(' ').map(called);
    const department = sampleId(
      'department',
      yunling,
      people.find(({ name }) => name === travellers[0].name)!.department,
    );
    // Unlike above, nobody stands in for a missing manager, so the departments of these travellers
    // need one.
    const head = everybody.find(({ id }) => id === heads.get(department))!;
    const setting = { company: yunling, department, head, owner: called('沈知远') };
    return makeTrip({
      variety: 0,
      at: 1 + (index % 2),
      stage: stages.已预订,
      start,
      travellers,
      place: codeOf(city),
      ...setting,
    });
  });
  return [...planned, ...underWay];
}

/** Requests to modify approved trips: one is waiting, one was rejected, and one has replaced its trip. */
function changesOf(trips: Trip[], traveller: Person, setting: Setting): Trip[] {
  // The three outcomes below take the first three of these, so the traveller needs at least that
  // many plans waiting for booking.
  const originals = trips.filter(({ plan }) => plan?.status === EPlanStatus.WAIT_RESERVE);
  const outcomes = [
    { stage: stages.待审批, modifyStatus: EModifyStatus.MODIFYING },
    { stage: stages.驳回, modifyStatus: EModifyStatus.NORMAL },
    { stage: stages.待预订, modifyStatus: EModifyStatus.MODIFIED },
  ];
  return outcomes.map(({ stage, modifyStatus }, index) => {
    const original = originals[index];
    // The state is repeated on the request, its approval record and the plan, so they have to
    // change together. A trip with a plan also has the approval record.
    for (const record of [original.approve, original.tripApprove!, original.plan!]) record.modifyStatus = modifyStatus;
    const change = makeTrip({
      at: trips.length + index,
      stage,
      start: 20 + index,
      travellers: [traveller],
      ...setting,
    });
    // Only the approved change has a plan.
    for (const record of [change.approve, change.tripApprove!, change.plan]) {
      if (record) record.oldId = original.approve.id;
    }
    const reason = '客户调整了会议时间';
    change.approve.data.query.modfiyReason = reason;
    // Makes a new query object, so that the reason doesn't appear in other records that may share
    // the old one.
    original.plan!.query = { ...original.plan!.query, modifyReason: reason };
    return change;
  });
}

/**
 * The order of the steps matters: the request comes first, then its approval record and logs, and
 * the plan only if the request passed. A cancelled trip is approved first and then withdrawn.
 */
function makeTrip(sketch: Sketch): Trip {
  const { at, stage, start, travellers, company, head, owner } = sketch;
  // A stage without a request state stands for an approved trip.
  const { request = EApproveStatus.PASS, isSecondStep, hasSecondStep, isAutomatic } = stage;
  const applicant = travellers[0];
  // In 云岭 the applicant's name is enough, so that other samples can refer to a trip by name and
  // number. Elsewhere the staff id is used, which keeps the trips of 沈知远 in two companies apart.
  const id = sampleId('trip', company === yunling ? applicant.name : applicant.id, at);
  // Requests for future trips are 1 to 20 days old, plus a tenth of a day for each step of
  // variety. Others were made a week before the start: a trip from 8 days ago was requested 15
  // days ago.
  const createdAt = daysAgo(start > 0 ? 1 + (at % 20) + sketch.variety / 10 : 7 - start);
  const decidedAt = new Date(createdAt.getTime() + 5 * 60 * 60 * 1000);
  const stamps = { createdAt, updatedAt: decidedAt };

  const query = application(sketch);
  const approve: Trip['approve'] = {
    ...newApprove(id, query, sampleTermsOf(query.travelPolicyId), applicant, travellers),
    ...stamps,
    status: request,
  };
  const trip: Trip = { approve, items: [], logs: [], invoices: [] };
  // No approver, log or plan follows, so the trip ends here with its request alone.
  if (request === EApproveStatus.NO_BUDGET) {
    for (const item of approve.data.budgets) item.price = -1;
    return trip;
  }

  // Some waiting approval requests contain older, lower fares, so their live budget is different.
  if (request === EApproveStatus.WAIT_APPROVE && at % 2 === 0) {
    // Lowers the dated items by 8 %, for example from 1000 to 920. Items without a leave date keep
    // their price.
    for (const item of approve.data.budgets) if (item.leaveDate) item.price = Math.round(item.price * 0.92);
  }

  // The one whose decision counts now. In the second step, that is the owner.
  const approver = isSecondStep ? owner : head;
  const remarks = {
    ...(request === EApproveStatus.REJECT && { approveRemark: '重新安排时间' }),
    ...(request === EApproveStatus.CANCEL && { cancelRemark: '行程有变，重新申请' }),
  };
  Object.assign(approve, { approveUser: approver.id, tripApproveStatus: request }, remarks);
  trip.tripApprove = { ...newTripApprove(approve, approver), ...stamps, ...remarks };
  // True if the request is already with the second approver, or if it passed and a person decided.
  const hasHeadAgreed = isSecondStep || (request === EApproveStatus.PASS && !isAutomatic);
  if (hasHeadAgreed) trip.tripApprove.approvedUsers = head.id;
  if (isSecondStep || hasSecondStep) trip.tripApprove.approvalStream = [head.id, owner.id];

  const log = (
    userId: string,
    approveStatus: EApproveResult,
    createdAt: Date,
    remark = APPROVE_LOG_TEXT[approveStatus],
  ) => {
    // The number of earlier entries is part of the id, so entries have to be added through this
    // function to keep the ids apart.
    const id = sampleId('tripPlanLog', approve.id, trip.logs.length);
    trip.logs.push({ id, createdAt, tripPlanId: approve.id, userId, approveStatus, remark });
  };
  // From here on, entries are written in the order of events. An automatic approval is logged for
  // the applicant, at the time of the request, because nobody else took part.
  log(applicant.id, EApproveResult.WAIT_APPROVE, createdAt);
  if (hasHeadAgreed) log(head.id, EApproveResult.PASS, decidedAt);
  if (isAutomatic) log(applicant.id, EApproveResult.AUTO_APPROVE, createdAt);
  if (request === EApproveStatus.REJECT) log(head.id, EApproveResult.REJECT, decidedAt, remarks.approveRemark);
  if (request === EApproveStatus.TIMEOUT) log(head.id, EApproveResult.TIMEOUT, decidedAt);
  if (request === EApproveStatus.PASS) addPlan(trip, stage, stamps, at);
  // Comes after `addPlan`, which is called for passed requests and supplies the remark. Only now
  // do the request and its approval record change to cancelled.
  if (trip.plan?.status === EPlanStatus.CANCEL) {
    const withdrawn = { status: EApproveStatus.CANCEL, cancelRemark: trip.plan.cancelRemark };
    Object.assign(approve, withdrawn, { tripApproveStatus: withdrawn.status });
    Object.assign(trip.tripApprove, withdrawn);
  }
  return trip;
}

/**
 * Writes the request as the applicant would have filled it in. All choices depend on the trip's
 * number and the variety.
 */
function application({ at, start, place, travellers, department, head, variety }: Sketch): TripQuery {
  // Every fourth trip, starting with number 3, has two stops.
  const isLong = at % 4 === 3;
  // Trip 3 goes to the places 3 and 7, 上海 and 重庆. An offset of 4 among nine places can't give the
  // same city twice. With a variety of 0, steps of 3 through ten places reach all of them: 0, 3,
  // 6, 9, 2 and so on.
  const stops = isLong
    ? [places[at % 9], places[(at + 4) % 9]]
    : [place ?? places[(at * 3 + variety) % (variety ? 9 : places.length)]];
  const isProject = at % 6 === 5;
  // The project or department that pays, from which the cost centre's id is made too.
  const payer = isProject ? sampleId('project', yunling, 0) : department;
  // Trips 6, 13 and 20 need only a hotel. Number 27 would be next, but it has two stops, and so it
  // needs traffic.
  const home = at % 7 === 6 && !isLong ? null : codeOf('杭州');
  return {
    // Null for trip applications that only need a hotel.
    originPlace: home,
    goBackPlace: home,
    isRoundTrip: !!home,
    destinationPlacesInfo: stops.map((destinationPlace, index) => {
      // A second stop starts three days after the first. The travellers leave each stop after one
      // or two days, so the stays don't overlap.
      const arrival = chinaTime(start + index * 3, 10);
      const departure = chinaTime(start + index * 3 + ((at + variety) % 3 === 0 ? 1 : 2), 18);
      return {
        destinationPlace,
        leaveDate: arrival,
        goBackDate: departure,
        latestArrivalDateTime: arrival,
        earliestGoBackDateTime: departure,
        isNeedTraffic: true,
        isNeedHotel: true,
        ...(at % 5 !== 0 && landmarkIn(destinationPlace)),
        reason: reasons[(at + index + variety) % reasons.length],
      };
    }),
    staffList: travellers.map(({ id }) => id),
    approveUser: { id: head.id, name: head.name },
    feeCollectedType: Number(isProject),
    feeCollected: payer,
    newCostCenterId: sampleId('costCenter', payer),
    travelPolicyId: travellers[0].travelPolicyId,
  };
}

/** A landmark in this city, near which the travellers want to stay. */
function landmarkIn(code: string) {
  // Gives undefined for a city without landmarks, and spreading that into a stop adds nothing.
  const place = landmarks.find(({ city }) => city === cityOf(code).name);
  return place && { hotelName: place.title, businessDistrict: `${place.point.lat},${place.point.lng}` };
}

/** Adds the records that exist after the approval. */
function addPlan(trip: Trip, stage: Stage, stamps: { createdAt: Date; updatedAt: Date }, at: number): void {
  const { approve } = trip;
  // The stage comes last, so its states replace those of a new plan.
  const plan = { ...newPlan(approve), ...stamps, ...stage.plan };
  trip.plan = plan;
  trip.items = newItems(plan, approve.data.budgets);
  const { bookings = [WAIT_SUBMIT] } = stage;

  // Goes through the items once, and adds their order numbers and costs to the plan on the way.
  trip.items.forEach(({ detail }, index) => {
    detail.createdAt = stamps.createdAt;
    const isSubsidy = detail.type === ETripType.SUBSIDY;
    // The trip's number shifts the start, so trips in one stage differ. Trip 21 with six states
    // begins at 21 % 6 = 3, which is FAILED. Allowances are never booked.
    const reserveStatus = isSubsidy ? WAIT_SUBMIT : bookings[(at + index) % bookings.length];
    // A state given by the stage wins over one that follows from the booking.
    if (stage.detail !== undefined) detail.status = stage.detail;
    else if (reserveStatus === SUCCESS) detail.status = ETripDetailStatus.EXECUTABLE;
    else if (reserveStatus === WAIT_TICKET) detail.status = ETripDetailStatus.WAIT_TICKET;
    detail.reserveStatus = reserveStatus;
    // An order that waits for payment already has a number, but it costs nothing yet.
    if ([SUCCESS, DEAL_DONE, WAIT_PAYMENT, WAIT_TICKET].includes(reserveStatus)) {
      detail.orderNo = `${plan.planNo}${String(index).padStart(2, '0')}`;
      plan.orderNoes.push(detail.orderNo);
    }
    if ([SUCCESS, DEAL_DONE, WAIT_TICKET].includes(reserveStatus) || (isSubsidy && stage.isOver)) {
      detail.payType = isSubsidy || index % 3 === 2 ? EPayType.PERSONAL_PAY : EPayType.COMPANY_PAY;
      const travellers = plan.staffList.length;
      // An allowance without receipts is paid in full.
      const share = isSubsidy && !stage.invoices ? 1 : at % 5 === 0 ? 1.1 : 0.85;
      // Rounds the share of one person and then multiplies, so the total can be divided evenly. A
      // budget of 1000 for two gives 500 × 0.85 = 425 each, 850 in all. Each fifth trip goes 10 %
      // over its budget.
      detail.expenditure = Math.round((detail.budget / travellers) * share) * travellers;
      if (detail.payType === EPayType.PERSONAL_PAY) detail.personalExpenditure = detail.expenditure;
    }
    plan.expenditure += detail.expenditure;
    plan.personalExpenditure += detail.personalExpenditure;

    // While a trip is being audited, its allowances have many small invoices, so their list has a second page.
    const count = stage.invoices ? (isSubsidy && stage.plan?.auditStatus === EAuditStatus.AUDITING ? 24 : 1) : 0;
    for (let nth = 0; nth < count; nth++) {
      // Items take the states in turn: in 审核不通过, the first item's invoice fails and the second
      // one's passes.
      const status = stage.invoices![(index + nth) % stage.invoices!.length];
      // An accepted invoice completes its item, even if the stage has set another state for the
      // trip's items.
      if (status === EInvoiceStatus.AUDIT_PASS) detail.status = ETripDetailStatus.COMPLETE;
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
        pictureFileId: sampleId('invoicePicture', detail.id, nth),
        status,
        auditRemark: status === EInvoiceStatus.AUDIT_FAIL ? '发票不清晰，请重新上传' : '',
      });
    }
  });
  // Invoices were handed in one day after the return.
  if (plan.isCommit) plan.commitTime = new Date(plan.backAt.getTime() + 24 * 60 * 60 * 1000);
  // Copies the time set just above, so it has to come second, and a stage with accepted invoices
  // needs `isCommit` as well.
  if (plan.auditStatus === EAuditStatus.INVOICE_PASS) plan.allInvoicesPassTime = plan.commitTime;
}
