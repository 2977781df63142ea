/*
 * Tests how invoices change the costs and states of trip items and plans, through the calls that
 * an app makes to a running test server. All tests share one server, which is reset before each of
 * them, and `app` is then connected anew as the traveller. `sampleClaim` picks a sample trip in a
 * given state with an item of a given type. Audits and deadlines depend on the server's clock,
 * which the tests move forward instead of waiting.
 */
import { EAuditStatus, EInvoiceSourceType, EInvoiceStatus } from '@models/trip/invoice.enums';
import { ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { sampleId } from './core/samples';
import { sampleClaim } from './testing/sample-claims';
import { TestApp, authString } from './testing/test-app';
import { reset, testServer } from './testing/test-server';

const traveller = '13800000002';
const colleague = '13800000003';

const server = await testServer();
let app: TestApp;
beforeEach(async () => {
  await reset(server);
  app = await TestApp.connect(server, traveller);
});

type Fields = Record<string, unknown> & { id: string };
/**
 * The default for `as` is evaluated at each call, so it is the `app` of the current test and not
 * that of an earlier one.
 */
const call = (name: string, values: object, as = app) => as.call<Fields>(`tripPlan.${name}`, values);

/**
 * `totalMoney` is unknown so that tests can also send invalid amounts. `more` is spread last and
 * can replace any of the other fields.
 */
const enter = (tripDetailId: string, totalMoney: unknown, more = {}, as = app) => {
  const invoiceDateTime = { __class: 'Date', value: Date.now() };
  return call('saveTripDetailInvoice', { tripDetailId, totalMoney, type: 5, payType: 1, invoiceDateTime, ...more }, as);
};

/**
 * Returns the growth of the item's costs since the samples, in total and for the traveller, and the states of the item
 * and the trip.
 */
async function standing({ plan, detail }: ReturnType<typeof sampleClaim>) {
  const [item, trip] = [await call('getTripDetail', { id: detail.id }), await call('getTripPlan', { id: plan.id })];
  const more = (now: Fields, was: typeof plan | typeof detail) =>
    (['expenditure', 'personalExpenditure'] as const).map((sum) => (now[sum] as number) - was[sum]);
  // The tests that use this change one item of the trip only, so the plan must have grown by
  // exactly as much as the item.
  expect(more(trip, plan)).toEqual(more(item, detail));
  return [
    ...more(item, detail),
    ETripDetailStatus[item['status'] as number],
    EAuditStatus[trip['auditStatus'] as number],
  ];
}

it('each invoice updates the costs and states of its item and plan', async () => {
  const claim = sampleClaim('WAIT_UPLOAD', ETripType.HOTEL);
  // Listens before the invoice is entered, as the event could otherwise pass unnoticed.
  const announced = app.event(`modelUpdated:TripDetail:${claim.detail.id}`);
  // The traveller claims that the invoice has passed the audit. The server must ignore that and
  // answer with `WAIT_AUDIT`.
  const { id, status } = await enter(claim.detail.id, '120.5', { status: EInvoiceStatus.AUDIT_PASS });
  await announced;
  expect(status).toBe(EInvoiceStatus.WAIT_AUDIT);
  expect(await standing(claim)).toEqual([120.5, 120.5, 'WAIT_COMMIT', 'WAIT_COMMIT']);
  // The new amount replaces the old one: the costs become 80, not 200.5.
  await call('updateTripDetailInvoice', { id, totalMoney: '80' });
  expect(await standing(claim)).toEqual([80, 80, 'WAIT_COMMIT', 'WAIT_COMMIT']);
  await call('deleteTripDetailInvoice', { id });
  // Without its last invoice, the item returns to the state it had before the first.
  expect(await standing(claim)).toEqual([0, 0, 'WAIT_UPLOAD', 'WAIT_UPLOAD']);

  // The company paid the first order, a flight. The traveller paid the second, a hotel.
  const supplierId = sampleId('supplier', '携程商旅');
  await app.call('staff.createStaffSupplierInfo', { supplierId, loginInfo: '{}' });
  const orderIds = [0, 1].map((at) => sampleId('supplierOrder', at));
  await call('relateOrders', { detailId: claim.detail.id, supplierId, orderIds });
  // Both orders count towards the total of 2340, but only the hotel's 1360 towards the traveller's
  // own costs.
  expect(await standing(claim)).toEqual([980 + 1360, 1360, 'WAIT_COMMIT', 'WAIT_COMMIT']);
});

it('an approved trip asks for invoices some days after its end', async () => {
  // Built like the ids in the trip samples: this is the traveller's trip number 0. The request and
  // its plan are reached by the same id.
  const id = sampleId('trip', '林晓舟', 0);
  const head = await TestApp.connect(server, colleague);
  await head.call('tripApprove.oaApproveTripPlan', { id, approveResult: 1 });
  head.close();
  const auditStatus = async () => EAuditStatus[(await call('getTripPlan', { id }))['auditStatus'] as number];
  expect(await auditStatus()).toBe('NO_NEED_AUDIT');
  // The clock counts in seconds, so this is 60 days, enough for the trip to have ended.
  server.clock.advance(60 * 24 * 3600);
  expect(await auditStatus()).toBe('WAIT_UPLOAD');
});

// Both ways to mend are called with the id and a new amount. The deletion ignores the amount.
it.each([
  ['correction', (id: string, totalMoney: number) => call('updateTripDetailInvoice', { id, totalMoney })],
  ['deletion', (id: string) => call('deleteTripDetailInvoice', { id })],
])('the auditor refuses invoices far over budget, and accepts all of them after the %s of one', async (_, mend) => {
  const { plan, detail } = sampleClaim('WAIT_UPLOAD', ETripType.HOTEL);
  const states = async () => [
    ETripDetailStatus[(await call('getTripDetail', { id: detail.id }))['status'] as number],
    EAuditStatus[(await call('getTripPlan', { id: plan.id }))['auditStatus'] as number],
  ];
  // One invoice for the subsidy and two for the hotel, of which only the last is far over budget.
  // This shows how far a refusal reaches.
  const fair = await enter(sampleClaim('WAIT_UPLOAD', ETripType.SUBSIDY).detail.id, 20);
  const right = await enter(detail.id, 20);
  const { id } = await enter(detail.id, detail.budget * 2);
  await call('commitTripPlan', { id: plan.id });
  expect(await states()).toEqual(['AUDITING', 'AUDITING']);
  // While the audit runs, invoices can be neither added nor deleted.
  await expect(enter(detail.id, 1)).rejects.toMatchObject({ code: -154 });
  await expect(call('deleteTripDetailInvoice', { id })).rejects.toMatchObject({ code: -154 });

  server.clock.advance(10);
  expect(await states()).toEqual(['AUDIT_NOT_PASS', 'INVOICE_NOT_PASS']);
  const refused = { status: -1, auditRemark: expect.stringContaining('远超预算') };
  // The refusal covers all invoices of the item, even the one for 20. The subsidy is another item,
  // and its invoice passes.
  for (const each of [id, right.id]) expect(await call('getTripDetailInvoice', { id: each })).toMatchObject(refused);
  expect(await call('getTripDetailInvoice', { id: fair.id })).toMatchObject({ status: 1 });

  await enter(detail.id, 10);
  expect(await states(), 'another invoice corrects nothing').toEqual(['AUDIT_NOT_PASS', 'INVOICE_NOT_PASS']);
  await mend(id, detail.budget);
  // Mending the one invoice also takes back the refusal of its neighbour, so the whole item can be
  // committed again.
  expect(await call('getTripDetailInvoice', { id: right.id })).toMatchObject({ status: 0, auditRemark: '' });
  expect(await states()).toEqual(['WAIT_COMMIT', 'WAIT_COMMIT']);
  await call('commitTripPlan', { id: plan.id });
  server.clock.advance(10);
  // After the correction the hotel's invoices exceed the budget by 20 + 10, which the audit still
  // accepts.
  expect(await states()).toEqual(['COMPLETE', 'INVOICE_PASS']);
});

it('a returned trip keeps the invoices of linked orders, and also takes an invoice that was forgotten', async () => {
  const { plan, detail } = sampleClaim('WAIT_UPLOAD', ETripType.HOTEL);
  const { detail: forgotten } = sampleClaim('WAIT_UPLOAD', ETripType.OUT_TRIP);
  const { detail: linked } = sampleClaim('WAIT_UPLOAD', ETripType.BACK_TRIP);
  const supplierId = sampleId('supplier', '携程商旅');
  await app.call('staff.createStaffSupplierInfo', { supplierId, loginInfo: '{}' });
  const relate = (detailId: string, at: number) =>
    call('relateOrders', { detailId, supplierId, orderIds: [sampleId('supplierOrder', at)] });
  await relate(detail.id, 0);
  await relate(linked.id, 1);
  const { id } = await enter(detail.id, detail.budget * 2);
  // Commits the trip, lets the audit finish and returns the item states in a fixed order: hotel,
  // way back, way out.
  const submit = async () => {
    await call('commitTripPlan', { id: plan.id });
    server.clock.advance(10);
    const items = [detail, linked, forgotten].map((item) => call('getTripDetail', { id: item.id }));
    return (await Promise.all(items)).map(({ status }) => ETripDetailStatus[status as number]);
  };

  // Checks the sample data itself. Only if the order costs far more than the budget does
  // `COMPLETE` below show that linked orders aren't refused for their amount.
  expect(linked.budget * 1.5, 'the linked order is far over the budget').toBeLessThan(1360);
  // The way out has no invoice. That doesn't prevent the commit, and the item stays open for one.
  expect(await submit()).toEqual(['AUDIT_NOT_PASS', 'COMPLETE', 'WAIT_UPLOAD']);
  const ofItem = { where: { tripDetailId: detail.id } };
  const { ids } = await app.call<{ ids: string[] }>('tripPlan.getTripDetailInvoices', ofItem);
  const invoices = await Promise.all(ids.map((each) => call('getTripDetailInvoice', { id: each })));
  const { RELATE_ORDER, MANUALLY_ADD } = EInvoiceSourceType;
  // The order of the list matters here: the invoice entered last comes first.
  expect(invoices.map(({ sourceType, status }) => [sourceType, status])).toEqual([
    [MANUALLY_ADD, EInvoiceStatus.AUDIT_FAIL],
    [RELATE_ORDER, EInvoiceStatus.AUDIT_PASS],
  ]);

  await enter(forgotten.id, 100);
  await call('updateTripDetailInvoice', { id, totalMoney: detail.budget });
  expect(await submit()).toEqual(['COMPLETE', 'COMPLETE', 'COMPLETE']);
  expect(await call('getTripPlan', { id: plan.id })).toMatchObject({ auditStatus: EAuditStatus.INVOICE_PASS });
});

it("invalid amounts and other people's changes are refused", async () => {
  const claim = sampleClaim('WAIT_COMMIT', ETripType.HOTEL);
  const { id } = claim.invoices.find(({ tripDetailId }) => tripDetailId === claim.detail.id)!;
  // `Number()` would turn the empty string, the space and null into 0 and '0x10' into 16, so a
  // plain conversion isn't enough to refuse these.
  for (const totalMoney of ['abc', '', ' ', '-1', '1.2.3', '0x10', null]) {
    await expect(enter(claim.detail.id, totalMoney)).rejects.toMatchObject({ code: -123 });
    await expect(call('updateTripDetailInvoice', { id, totalMoney })).rejects.toMatchObject({ code: -123 });
  }

  const other = await TestApp.connect(server, colleague);
  const orders = [server.signIn(traveller).staffId, [{ supplierId: sampleId('supplier', '携程商旅') }]];
  // Functions, so that each request starts only when the loop reaches it and its rejection is
  // awaited there. The fourth comes from the traveller, who may not audit the trip's invoices.
  for (const attempt of [
    () => enter(claim.detail.id, 1, {}, other),
    () => call('updateTripDetailInvoice', { id, totalMoney: 1 }, other),
    () => call('deleteTripDetailInvoice', { id }, other),
    () => call('auditPlanInvoice', { id: claim.detail.id, status: 1 }),
    () => other.call('model.call', 'staff', 'getOrders', ...orders),
  ]) {
    await expect(attempt()).rejects.toMatchObject({ code: 403 });
  }
  // The refused attempts must not have changed any costs or states.
  expect(await standing(claim)).toEqual([0, 0, 'WAIT_COMMIT', 'WAIT_COMMIT']);
});

it('the picture of an invoice needs a login and the right item in its address', async () => {
  // The second invoice must belong to another item, as the last check combines its item with the
  // first one's picture.
  const [{ tripDetailId, pictureFileId }, other] = sampleClaim('WAIT_COMMIT', ETripType.HOTEL).invoices;
  const login = authString(server.signIn(traveller).auth);
  const status = async (detailId: string, authstr: string) =>
    (await fetch(`${server.url}trip-detail/${detailId}/invoice/${pictureFileId}?authstr=${authstr}`)).status;
  expect(await status(tripDetailId, login)).toBe(200);
  expect(await status(tripDetailId, 'guessed')).toBe(401);
  // The login is valid and the picture exists, but it belongs to another item.
  expect(await status(other.tripDetailId, login)).toBe(404);
});
