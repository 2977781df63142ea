import { ModelRegistry } from '@api/model';
import { fakeServers } from '../testing/fake-servers';
import { EAuditStatus } from './invoice.enums';
import { TripDetailHotel } from './trip-detail-hotel';
import { TripPlan } from './trip-plan';
import { EPlanStatus, ETripDetailStatus, ETripType } from './trip.enums';

afterEach(() => vi.restoreAllMocks());

const day = 24 * 60 * 60 * 1000;

describe('a trip plan', () => {
  it('reads its application, which may arrive as text, without a change that a save would send', async () => {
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
      calls.length = 0;
      await plan.save();
      expect(calls).toEqual([]);
    }
    expect(new TripPlan({ query: '{' }).query).toBeUndefined();
  });

  it('is cancelled with the reason, where there is one', async () => {
    const { calls } = fakeServers({});
    const plan = new TripPlan({ id: 'p' });
    for (const options of [undefined, { remark: '' }, { remark: '客户改期' }]) await plan.cancel(options);
    expect(calls.map(([, argument]) => argument)).toEqual([{ id: 'p' }, { id: 'p' }, { id: 'p', remark: '客户改期' }]);
  });

  it('lists its own details, those taken out of it only on demand', async () => {
    const { calls } = fakeServers({});
    const plan = new TripPlan({ id: 'p' });
    await plan.getTripDetails();
    await plan.getTripDetails({ where: { tripPlanId: 'other', type: 2 }, order: [['type', 'desc']], all: true });
    const page = { limit: 20, offset: 0 };
    expect(calls.map(([, query]) => query)).toEqual([
      { where: { tripPlanId: 'p', existStatus: { $ne: 2 } }, order: [['created_at', 'asc']], ...page },
      { where: { tripPlanId: 'p', type: 2 }, order: [['type', 'desc']], all: true, ...page },
    ]);
  });

  it.each([
    ['away, invoices missing', day, ETripDetailStatus.WAIT_UPLOAD, {}],
    ['away, all invoices there', day, ETripDetailStatus.COMPLETE, { auditStatus: EAuditStatus.WAIT_COMMIT }],
    ['back, something to book', -day, ETripDetailStatus.WAIT_TICKET, {}],
    ['back, all booked', -day, ETripDetailStatus.WAIT_UPLOAD, { status: EPlanStatus.RESERVED }],
    ['without a return', undefined, ETripDetailStatus.COMPLETE, { status: EPlanStatus.RESERVED }],
  ])('brings its state up to date: %s', async (_, back, status, change) => {
    const backAt = back && new Date(Date.now() + back);
    const { calls } = fakeServers({
      tripPlan: [{ id: 'p', backAt }],
      tripDetail: [{ id: 'd', tripPlanId: 'p', type: ETripType.HOTEL, status: { ...[status] }[0] }],
      tripDetailHotel: [{ id: 'd' }],
    });
    await new TripPlan({ id: 'p' }).checkTripStatus();
    const saved = calls.filter(([name]) => name === 'tripPlan.updateTripPlan').map(([, changes]) => changes);
    expect(saved).toEqual(Object.keys(change).length ? [{ id: 'p', ...change }] : []);
  });
});

describe('a trip detail', () => {
  it('comes as the object of its kind, which leads to the trip and to the invoices', async () => {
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
    if (hotel?.type !== ETripType.HOTEL) throw new Error('not a hotel stay');
    expect(hotel).toBeInstanceOf(TripDetailHotel);
    expect([hotel.city, hotel.budget, hotel.$parents.tripDetailInfo.tripPlan?.id]).toEqual(['1808925', 900, 'p']);
    expect((await hotel.getInvoices()).map((invoice) => invoice?.id)).toEqual(['i']);

    // The hotel object itself can't be saved, only its parent object.
    hotel.budget = 800;
    await expect(hotel.save()).rejects.toMatchObject({ code: 501 });
    hotel.budget = 800;
    await hotel.$parents.tripDetailInfo.save();
    expect(calls).toContainEqual(['tripPlan.updateTripDetail', { id: 'd', budget: 800 }]);
  });

  it('is audited under its own id', async () => {
    const { calls } = fakeServers({});
    await new TripDetailHotel({ id: 'd' }).auditPlanInvoice({ id: 'other', status: 1 });
    expect(calls).toEqual([['tripPlan.auditPlanInvoice', { id: 'd', status: 1 }]]);
  });
});
