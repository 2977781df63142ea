import { type ModelCached } from './model-cached';
import { type ModelObject } from './model-object';

/** Which class each slot of the registry holds. The entity classes are added in `src/models/slots.ts`. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface ModelSlots {}

const slotNames = [
  'staff',
  'staffProperty',
  'credential',
  'pointChange',
  'invitedLink',
  'staffSupplierInfo',
  'feedback',
  'identityInfo',
  'company',
  'companyProperty',
  'moneyChange',
  'supplier',
  'invoiceTitle',
  'companyScoreRatioChange',
  'companyRule',
  'noNeedApproveUser',
  'department',
  'departmentProperty',
  'staffDepartment',
  'accordHotel',
  'notice',
  'noticeAccount',
  'agency',
  'agencyUser',
  'agencyOperateLog',
  'seed',
  'tripPlan',
  'tripDetail',
  'tripDetailStaff',
  'tripDetailInvoice',
  'tripDetailTraffic',
  'tripDetailHotel',
  'tripDetailSubsidy',
  'tripDetailSpecial',
  'tripPlanLog',
  'project',
  'itemDisplay',
  'orderHistory',
  'approve',
  'travelBudgetLog',
  'account',
  'token',
  'financeCheckCode',
  'offline',
  'ddtalkCorp',
  'ddtalkUser',
  'ddtalkDepartment',
  'errorLog',
  'eventListener',
  'projectStaff',
  'projectStaffTravelPolicy',
  'costCenter',
  'costCenterDeploy',
  'costCenterSummary',
  'costCenterStaff',
  'budgetLog',
  'attachment',
  'relateFile',
  'url',
  'emailSubmit',
  'emailQueue',
  'emailLog',
  'linkman',
  'seed2nd',
  'whitelist',
  'travelRoute',
  'travelSolution',
  'approveUser',
  'budgetFeedback',
  'essay',
  'premiumRule',
  'reasonTemplate',
] as const;

export type SlotName = (typeof slotNames)[number];

/** Stands for a store, and may be named before there is one. */
export type ModelSlot<T extends ModelObject = ModelObject> = ModelCached<T> & {
  setTarget(store: ModelCached<T>): void;
};

/** The stores by entity name, for model classes and pages: `ModelRegistry.staff.get(id)`. */
export const ModelRegistry = Object.fromEntries(slotNames.map((name) => [name, makeSlot()])) as unknown as {
  readonly [K in SlotName]: ModelSlot<K extends keyof ModelSlots ? ModelSlots[K] : ModelObject>;
};

function makeSlot(): object {
  let store: object = {};
  const setTarget = (target: object) => (store = target);
  return new Proxy(store, {
    get: (_, member) => (member === 'setTarget' ? setTarget : Reflect.get(store, member)),
    set: (_, member, value) => Reflect.set(store, member, value),
    has: (_, member) => member in store,
  });
}

/** Points each slot at the store that the source holds under its name. */
export function initModels(stores: Partial<Record<SlotName, ModelCached>>): void {
  for (const name of slotNames) {
    const store = stores[name];
    if (store) ModelRegistry[name].setTarget(store as never);
  }
}
