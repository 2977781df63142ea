import { EModifyStatus } from '@api/model/enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { EOrderStatus, EPageType, EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { daysFromToday } from '@shared/dates';
import { type PlanState, controlsOf, figuresOf, hasMisfits } from './plan-view';

type Plan = Partial<PlanState['tripPlan']>;

const { PLAN, INVOICE } = EPageType;
const { CANCEL, COMPLETE, EXPIRED, RESERVED } = EPlanStatus;
const { WAIT_SUBMIT, WAIT_PAYMENT, SUCCESS, DEAL_DONE, ENDORSEMENT_SUCCESS } = EOrderStatus;

/** A plan with an allowance of 300 yuan and one journey for each state in `bookings`. */
function standing(plan: Plan, bookings = [WAIT_SUBMIT], expenditure = 800): PlanState {
  const status = ETripDetailStatus.WAIT_RESERVE;
  return {
    isOwn: true,
    takesPart: true,
    tripPlan: {
      status: EPlanStatus.WAIT_RESERVE,
      auditStatus: EAuditStatus.NO_NEED_AUDIT,
      modifyStatus: EModifyStatus.NORMAL,
      backAt: daysFromToday(0).toDate(),
      budget: 1234.5,
      ...plan,
    },
    details: [
      ...bookings.map((reserveStatus) => ({ type: ETripType.OUT_TRIP, status, reserveStatus, expenditure })),
      { type: ETripType.SUBSIDY, status: ETripDetailStatus.EXECUTABLE, reserveStatus: WAIT_SUBMIT, expenditure: 300 },
    ],
  };
}

const over = { status: RESERVED, backAt: daysFromToday(-1, 23).toDate() };

it.each<[string, PlanState, number, string]>([
  ['on its last day, with nothing booked', standing({}), PLAN, '撤销申请 修改行程'],
  ['with a booking begun', standing({}, [WAIT_SUBMIT, WAIT_PAYMENT]), PLAN, '修改行程'],
  ['just cancelled', { ...standing({}), isCalledOff: true }, PLAN, '修改行程'],
  ['modified before', standing({ oldId: 'a' }), PLAN, '撤销申请 修改行程 查看修改记录'],
  ['modified before, of a colleague', { ...standing({ oldId: 'a' }), isOwn: false }, PLAN, '查看修改记录'],
  ['over and booked, of a colleague', { ...standing(over, [SUCCESS]), isOwn: false }, PLAN, ''],
  ['being modified', standing({ modifyStatus: EModifyStatus.MODIFYING }), PLAN, '查看修改记录 撤回修改'],
  ['replaced by another', standing({ modifyStatus: EModifyStatus.MODIFIED, oldId: 'a' }), PLAN, '查看新行程'],
  ['replaced, and over', standing({ ...over, modifyStatus: EModifyStatus.MODIFIED }, [SUCCESS]), NaN, '查看新行程'],
  ['cancelled', standing({ status: CANCEL }), PLAN, ''],
  ['cancelled after a modification', standing({ status: CANCEL, oldId: 'a' }), PLAN, '查看修改记录'],
  ['running, in the other view', standing({ oldId: 'a' }), INVOICE, ''],
  ['booked, on its last day', standing({ status: RESERVED }, [SUCCESS]), PLAN, '修改行程'],
  ['over and booked', standing(over, [SUCCESS, DEAL_DONE, ENDORSEMENT_SUCCESS]), PLAN, '完成行程'],
  ['over with an allowance only, in no view', standing(over, []), NaN, '完成行程'],
  ['over and half booked', standing(over, [SUCCESS, WAIT_PAYMENT]), PLAN, ''],
  ['over and waiting for invoices', standing({ ...over, auditStatus: EAuditStatus.WAIT_UPLOAD }, [SUCCESS]), PLAN, ''],
  ['finished', standing({ ...over, status: COMPLETE }, [SUCCESS]), PLAN, ''],
  ['expired', standing({ ...over, status: EXPIRED }), PLAN, '我要报销'],
  ['expired, of companions', { ...standing({ ...over, status: EXPIRED }), isOwn: false }, PLAN, '我要报销'],
  ['expired, of others', { ...standing({ ...over, status: EXPIRED }), isOwn: false, takesPart: false }, PLAN, ''],
  ['expired, in the other view', standing({ ...over, status: EXPIRED }), INVOICE, ''],
  ['with its invoices', standing({ ...over, auditStatus: EAuditStatus.WAIT_COMMIT }), INVOICE, '提交审核'],
  ['with its invoices, in no view', standing({ ...over, auditStatus: EAuditStatus.WAIT_COMMIT }), NaN, ''],
  ['audited', standing({ ...over, auditStatus: EAuditStatus.INVOICE_PASS }), INVOICE, '打印报销单'],
])('shows the buttons of a plan that is %s', (_, plan, view, texts) => {
  const controls = controlsOf(plan, view);
  expect(controls.map(({ text }) => text).join(' ')).toBe(texts);
});

const finished = (spent: number) => standing({ status: COMPLETE, budget: 1000 }, [DEAL_DONE], spent - 300);

it.each<[Partial<PlanState>, number, string]>([
  [{}, PLAN, '总预算-- 预订总价--'],
  [{ ...standing({}), details: undefined }, PLAN, '总预算￥1,234.5 预订总价--'],
  [{ ...finished(987.5), details: undefined }, PLAN, '总预算￥1,000 实际支出--'],
  [standing({}), PLAN, '总预算￥1,234.5 预订总价￥800'],
  [standing({}), INVOICE, '总预算￥1,234.5 报销金额￥1,100'],
  [standing({}), NaN, ''],
  [standing({ status: CANCEL }), INVOICE, '总预算￥1,234.5'],
  [finished(987.5), PLAN, '总预算￥1,000 实际支出￥987.5 节省￥12.50'],
  [finished(1000), PLAN, '总预算￥1,000 实际支出￥1,000 节省￥0'],
  [finished(2200), INVOICE, '总预算￥1,000 实际支出￥2,200 超支￥1200'],
])('shows the amounts of a plan, case %#', (plan, view, texts) => {
  const figures = figuresOf(plan, view);
  expect(figures.map(({ label, amount }) => label + amount).join(' ')).toBe(texts);
});

it.each([
  ['all belong to it', ['a', 'b'], {}, false],
  ['one does not belong to it', '["a","c"]', {}, true],
  ['the trip was never modified', ['c'], { oldId: null }, false],
  ['the trip was cancelled', ['c'], { status: CANCEL }, false],
])('finds bookings that do not belong to a modified trip: %s', (_, orderNoes, plan, expected) => {
  const tripPlan = { ...standing({ oldId: 'old', ...plan }).tripPlan, orderNoes };
  expect(hasMisfits(tripPlan, [{ orderNo: 'a' }, { orderNo: 'b' }, { orderNo: '' }])).toBe(expected);
});
