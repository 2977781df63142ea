/*
 * Runs trip plans and trip items against fake servers, which hold the given records and log each
 * remote call as a pair of name and argument. Most tests act on a model object and then compare
 * the log, so they pin down the requests that reach the server. The others load records through
 * the stores and check the objects that come back.
 */
import { ModelRegistry } from '@api/model';
import { fakeServers } from '../testing/fake-servers';
import { EAuditStatus } from './invoice.enums';
import { TripDetailHotel } from './trip-detail-hotel';
import { TripPlan } from './trip-plan';
import { EPlanStatus, ETripDetailStatus, ETripType } from './trip.enums';

afterEach(() => vi.restoreAllMocks());

const day = 24 * 60 * 60 * 1000;

describe('a trip plan', () => {
  it('reads an application that arrives as JSON text, without creating unsaved changes', async () => {
    const query = { isRoundTrip: true, destinationPlacesInfo: [] };
    const { calls } = fakeServers({
      tripPlan: [
        { id: 'text', query: JSON.stringify(query) },
        { id: 'record', query },
      ],
    });
    for (const id of ['text', 'record']) {
      const plan = (await ModelRegistry.tripPlan.get(id))!;
      expect(plan.query).toEqual(query);
      // Emptied in place, because the fake servers keep adding to this same array. Without this,
      // the call that loaded the plan would still be in the log after `save`.
      calls.length = 0;
      await plan.save();
      expect(calls).toEqual([]);
    }
    // Broken JSON leaves the field unset, and the constructor doesn't throw.
    expect(new TripPlan({ query: '{' }).query).toBeUndefined();
  });

  it('sends the reason for a cancellation only if there is one', async () => {
    const { calls } = fakeServers({});
    const plan = new TripPlan({ id: 'p' });
    for (const options of [undefined, { remark: '' }, { remark: '客户改期' }]) await plan.cancel(options);
    expect(calls.map(([, argument]) => argument)).toEqual([{ id: 'p' }, { id: 'p' }, { id: 'p', remark: '客户改期' }]);
  });

  it('lists its own items, and deleted ones only with `all`', async () => {
    const { calls } = fakeServers({});
    const plan = new TripPlan({ id: 'p' });
    await plan.getTripDetails();
    // The plan's own id replaces `other`, while the `type` condition and the order are kept.
    await plan.getTripDetails({ where: { tripPlanId: 'other', type: 2 }, order: [['type', 'desc']], all: true });
    const page = { limit: 20, offset: 0 };
    expect(calls.map(([, query]) => query)).toEqual([
      { where: { tripPlanId: 'p', existStatus: { $ne: 2 } }, order: [['created_at', 'asc']], ...page },
      { where: { tripPlanId: 'p', type: 2 }, order: [['type', 'desc']], all: true, ...page },
    ]);
  });

  // Each row has the return time relative to now, the status of the only item, and the fields that
  // must be saved. In the fourth row `backAt` has passed, so only WAIT_RESERVE and WAIT_TICKET
  // count as unfinished. WAIT_UPLOAD is neither, and the plan becomes RESERVED. A plan without
  // `backAt` takes the same branch.
  it.each([
    ['before the return, with missing invoices', day, ETripDetailStatus.WAIT_UPLOAD, {}],
    [
      'before the return, with all invoices',
      day,
      ETripDetailStatus.COMPLETE,
      { auditStatus: EAuditStatus.WAIT_COMMIT },
    ],
    ['after the return, with an unfinished booking', -day, ETripDetailStatus.WAIT_TICKET, {}],
    ['after the return, with all bookings', -day, ETripDetailStatus.WAIT_UPLOAD, { status: EPlanStatus.RESERVED }],
    ['without a return date', undefined, ETripDetailStatus.COMPLETE, { status: EPlanStatus.RESERVED }],
  ])('updates its state: %s', async (_, back, status, change) => {
    const backAt = back && new Date(Date.now() + back);
    const { calls } = fakeServers({
      tripPlan: [{ id: 'p', backAt }],
      tripDetail: [{ id: 'd', tripPlanId: 'p', type: ETripType.HOTEL, status: { ...[status] }[0] }],
      tripDetailHotel: [{ id: 'd' }],
    });
    // An id is enough here, because the method loads the stored plan and changes that object.
    await new TripPlan({ id: 'p' }).checkTripStatus();
    const saved = calls.filter(([name]) => name === 'tripPlan.updateTripPlan').map(([, changes]) => changes);
    // An empty `change` means that no update may be sent at all.
    expect(saved).toEqual(Object.keys(change).length ? [{ id: 'p', ...change }] : []);
  });
});

describe('a trip item', () => {
  it('is loaded as an object of its subtype, with its trip and its invoices', async () => {
    const { calls } = fakeServers({
      tripPlan: [{ id: 'p' }],
      tripDetail: [{ id: 'd', tripPlanId: 'p', type: ETripType.HOTEL, budget: 900 }],
      tripDetailHotel: [{ id: 'd', city: '1808925' }],
      tripDetailInvoice: [
        { id: 'i', tripDetailId: 'd' },
        { id: 'other', tripDetailId: 'x' },
      ],
    });
    const [hotel] = await new TripPlan({ id: 'p' }).getTripDetails();
    // Narrows the union type, so that `city` can be read below.
    if (hotel?.type !== ETripType.HOTEL) throw new Error('not a hotel stay');
    expect(hotel).toBeInstanceOf(TripDetailHotel);
    // `city` comes from the subtype's record, `budget` from the general one with the same id.
    expect([hotel.city, hotel.budget, hotel.$parents.tripDetailInfo.tripPlan?.id]).toEqual(['1808925', 900, 'p']);
    expect((await hotel.getInvoices()).map((invoice) => invoice?.id)).toEqual(['i']);

    // The hotel object itself can't be saved, only its parent object.
    hotel.budget = 800;
    await expect(hotel.save()).rejects.toMatchObject({ code: 501 });
    // Set again, so that the parent has a change to save whatever the rejected call did to the
    // first one.
    hotel.budget = 800;
    await hotel.$parents.tripDetailInfo.save();
    expect(calls).toContainEqual(['tripPlan.updateTripDetail', { id: 'd', budget: 800 }]);
  });

  it('sends its own id when its invoices are checked', async () => {
    const { calls } = fakeServers({});
    await new TripDetailHotel({ id: 'd' }).auditPlanInvoice({ id: 'other', status: 1 });
    expect(calls).toEqual([['tripPlan.auditPlanInvoice', { id: 'd', status: 1 }]]);
  });
});
