import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ERR } from '@api/errors';
import { getSession } from '@api/rpc/client';
import { PAGE_PARAMS } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { CommonDataService } from '@app/services/common-data.service';
import * as keys from '@app/services/trip-keys';
import { fakeServers } from '@models/testing/fake-servers';
import { type TripQuery } from '@models/trip/trip-query';
import { EBudgetInfoType, EFeeCollectedType } from '@models/trip/trip.enums';
import { formatDate, now } from '@shared/dates';
import { CfLoadingService } from '@ui/loading/loading-counters';
import { OrganisationService } from '../organisation.service';
import { type CreateParams } from '../pages';
import { PayersService } from '../payers.service';
import { type FeeCollector, defaultTrip } from '../trip-define';
import { TripDraftService } from '../trip-draft.service';
import { ApplicationService } from './application.service';
import { PayerChoice } from './payer-choice';
import { TripForm } from './trip-form';
import { TripLocks } from './trip-locks';
import { TripSubmission } from './trip-submission';

const { DEPARTMENT, PROJECT } = EFeeCollectedType;
const payers: Record<string, FeeCollector> = {
  sales: { id: 'sales', name: '', managerId: 'head' },
  single: { id: 'single', name: '', managerId: 'lead' },
  fixed: { id: 'fixed', name: '', managerId: 'lead' },
  headless: { id: 'headless', name: '' },
  stream: { id: 'stream', name: '', managerId: 'lead' },
  own: { id: 'own', name: '', managerId: 'me' },
};

const query: TripQuery = {
  originPlace: 'home',
  goBackPlace: 'elsewhere',
  isRoundTrip: true,
  staffList: ['me', 'mate'],
  feeCollectedType: DEPARTMENT,
  feeCollected: 'sales',
  newCostCenterId: 'own centre',
  approveUser: { id: 'boss' },
  modifyReason: '改期',
  destinationPlacesInfo: [
    {
      destinationPlace: 'paris',
      leaveDate: '2090-01-07T18:00:00+01:00',
      goBackDate: '2090-01-08T08:00:00Z',
      latestArrivalDateTime: '',
      earliestGoBackDateTime: '',
      reason: '拜访客户并洽谈明年的合同',
      reasonTemplateId: 'visit',
    },
  ],
};
const modification = { query, approveId: 'old request', tripPlanId: 'old plan' };

function setUp() {
  const staff: { id: string; name?: string; deletedAt?: Date }[] = ['me', 'mate', 'head', 'lead', 'boss'].map((id) => ({
    id,
  }));
  staff.push({ id: 'left', name: '李娜娜', deletedAt: new Date() });
  fakeServers({ staff, reasonTemplate: [{ id: 'visit', reason: '客户拜访' }] });
  const me = {
    id: 'me',
    getInUseProjects: vi.fn(async () => [payers['single']]),
    getDepartments: vi.fn(async () => Object.values(payers).filter(({ id }) => id !== 'single')),
  };
  const company = {
    getApprovalProcessByCompanyId: vi.fn(async (): Promise<unknown[]> => []),
    getApproveUser: vi.fn(async (_: unknown, id: string) => (id === 'fixed' ? 'boss' : undefined)),
    getApprovalStreamByStaff: async (...ids: unknown[]) => (ids.includes('stream') ? [{}] : []),
    getCostCenters: async (id: string) =>
      (id === 'single' ? ['only centre'] : ['1', '2', 'last centre', 'own centre']).map((each) => ({ id: each })),
    getCostCenterById: async (id?: string) => (id && id !== 'gone' ? { id } : undefined),
  };
  const server = {
    refreshToken: vi.fn(async () => {}),
    policyAllows: async () => true,
    askForBudget: vi.fn(async (_query: TripQuery, _token?: string) => 'request'),
    budgetOf: vi.fn(async () => 100),
    submitToApprover: vi.fn(async () => {}),
  };
  const loading = { level: 0, start: () => loading.level++, clear: () => (loading.level = 0) };
  const getCity = async (id?: string) => id && { id, name: id, timezone: id === 'paris' ? 'Europe/Paris' : undefined };
  TestBed.configureTestingModule({
    providers: [
      {
        provide: OrganisationService,
        useValue: { currentStaff: async () => me, payer: async (id: string) => payers[id] },
      },
      { provide: PayersService, useValue: company },
      { provide: ApplicationService, useValue: server },
      { provide: CityService, useValue: { fetchCityMap: getCity } },
      { provide: CommonDataService, useValue: { getToken: async () => ({ token: 'secret' }) } },
      { provide: CfLoadingService, useValue: loading },
    ],
  });
  const open = async (params?: CreateParams) => {
    const providers = [PayerChoice, TripForm, TripSubmission, { provide: PAGE_PARAMS, useValue: params ?? null }];
    const page = Injector.create({ providers, parent: TestBed.inject(Injector) });
    const form = await page.get(TripForm).initiate();
    const choose = (id: string) => form.payer.choosePayer(form.trip, { type: PROJECT, value: payers[id] });
    return { form, choose, submit: (tell?: () => Promise<void>) => page.get(TripSubmission).submit(undefined, tell) };
  };
  return { me, company, server, loading, open, staff };
}

const whoPays = ({ trip }: TripForm) => [trip.feeCollected?.id, trip.approveUser?.id, trip.newCostCenter?.id];

beforeEach(() => {
  localStorage.clear();
  Object.assign(getSession(), { staffId: 'me', travellerIds: [] });
  vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  Object.assign(getSession(), { staffId: undefined, travellerIds: undefined });
  vi.restoreAllMocks();
});

describe('an opened form', () => {
  const kept = (hoursAgo: number, regenerate = true) => ({
    ...defaultTrip(),
    beginDate: now().subtract(hoursAgo, 'hour').toISOString(),
    origin: { id: 'kept', name: '' },
    staffList: ['me', 'mate'],
    regenerate,
  });

  it('restores a stored trip once, with its travellers', async () => {
    const { open } = setUp();
    keys.storedTrip.set(kept(23));
    const [first, second] = [(await open()).form, (await open()).form];
    expect([first.trip.origin?.id, first.travellersList.map((each) => each?.id)]).toEqual(['kept', ['me', 'mate']]);
    expect([second.trip.origin, second.travellersIds]).toEqual([undefined, ['me']]);
  });

  it.each<[string, () => void]>([
    ['a trip that began a day ago', () => keys.storedTrip.set(kept(24.1))],
    ['a trip that was not stored for the form', () => keys.storedTrip.set(kept(0, false))],
    ['unreadable data', () => localStorage.setItem('trip', '{"regenerate":true}')],
    ['any trip after an approval', () => [keys.storedTrip.set(kept(0)), keys.isApprove.set(true)]],
  ])('starts empty instead of restoring %s', async (_, store) => {
    store();
    const { form } = await setUp().open();
    expect([form.trip.origin, keys.storedTrip.get()?.origin, !!keys.isApprove.get()]).toEqual([
      undefined,
      undefined,
      false,
    ]);
  });

  it('fills in the last choices, unless the trip already has a payer', async () => {
    const { open } = setUp();
    const { form, choose } = await open();
    await choose('headless');
    form.payer.chooseApprover(form.trip, { id: 'mate' });
    form.payer.chooseCostCenter(form.trip, { id: 'last centre' });
    expect(whoPays((await open()).form)).toEqual(['headless', 'mate', 'last centre']);
    expect(whoPays((await open(modification)).form)).toEqual(['sales', 'boss', 'own centre']);

    getSession().travellerIds = ['me', 'lead'];
    await TestBed.inject(TripDraftService).saveForResubmit(query);
    const again = (await open()).form;
    expect([...whoPays(again), again.travellersIds]).toEqual(['sales', 'boss', 'own centre', ['me', 'mate']]);
    expect([again.trip.destinationList[0].reasonTemplate?.reason, again.trip.goBackPlace?.id]).toEqual([
      '客户拜访',
      'elsewhere',
    ]);
  });

  it('fills in the only payer with its head or the last approver, but no approver if there is an approval process', async () => {
    const { open, me, company } = setUp();
    keys.lastFeeCollected.set(payers['sales']);
    expect(whoPays((await open()).form)).toEqual(['sales', 'head', undefined]);
    keys.lastFeeCollected.remove();
    me.getDepartments.mockResolvedValue([]);
    const { form } = await open();
    expect(whoPays(form)).toEqual(['single', 'lead', 'only centre']);
    form.payer.chooseApprover(form.trip, { id: 'mate' });
    expect(whoPays((await open()).form)).toEqual(['single', 'mate', 'only centre']);
    me.getInUseProjects.mockResolvedValueOnce([{ ...payers['single'], managerId: 'me' }]);
    keys.lastApproveUser.remove();
    expect(whoPays((await open()).form)).toEqual(['single', undefined, 'only centre']);
    company.getApprovalProcessByCompanyId.mockResolvedValue([{}]);
    expect(whoPays((await open()).form)).toEqual(['single', undefined, 'only centre']);
  });

  it('brings back no payer that the user can no longer choose, unless the trip is modified', async () => {
    const { open, me } = setUp();
    const { form, choose } = await open();
    await choose('single');
    const draft = { ...kept(0), feeCollected: payers['single'], approveUser: { id: 'lead' } };
    const ways = async () => {
      const last = whoPays((await open()).form);
      keys.storedTrip.set(draft);
      const ofDraft = whoPays((await open()).form);
      await TestBed.inject(TripDraftService).saveForResubmit({ ...query, feeCollected: 'single' });
      const ofRequest = whoPays((await open()).form);
      await form.initiate();
      await form.useHistory({ ...draft, approveUser: undefined });
      return [last, ofDraft, ofRequest, whoPays(form)].map(([payer, approver]) => [payer, approver]);
    };
    const isOffered = [
      ['single', 'lead'],
      ['single', 'lead'],
      ['single', 'boss'],
      ['single', 'lead'],
    ];
    expect(await ways()).toEqual(isOffered);

    // The project has a new head.
    keys.lastApproveUser.remove();
    me.getInUseProjects.mockResolvedValue([{ ...payers['single'], managerId: 'head' }]);
    expect((await ways()).map(([, approver]) => approver)).toEqual(['head', 'lead', 'boss', 'head']);

    me.getInUseProjects.mockResolvedValue([]);
    expect(await ways()).toEqual(Array(4).fill([undefined, undefined]));
    const ofProject = { ...modification, query: { ...query, feeCollected: 'single' } };
    expect(whoPays((await open(ofProject)).form)).toEqual(['single', 'boss', 'own centre']);
    expect(whoPays((await open({ ...ofProject, approved: query })).form)[0]).toBeUndefined();

    // Now the user has a single department, whose head decides instead of the former approver.
    await choose('single');
    me.getDepartments.mockResolvedValue([payers['sales']]);
    expect(await ways()).toEqual(Array(4).fill(['sales', 'head']));
    const { form: modified } = await open(ofProject);
    expect(whoPays(modified)).toEqual(['sales', 'head', undefined]);
    modified.payer.chooseApprover(modified.trip, { id: 'mate' });
    expect(whoPays((await open()).form)).toEqual(['sales', 'mate', undefined]);
  });

  it('fills in the last cost centre only for its own payer', async () => {
    const { open, company } = setUp();
    const { form, choose } = await open();
    await choose('sales');
    const former = await open(modification);
    former.form.payer.chooseCostCenter(former.form.trip, { id: 'centre of another payer' });
    expect(whoPays((await open()).form)).toEqual(['sales', 'head', undefined]);
    form.payer.chooseCostCenter(form.trip, { id: '2' });
    expect(whoPays((await open()).form)).toEqual(['sales', 'head', '2']);
    company.getCostCenters = async () => [];
    expect(whoPays((await open()).form)).toEqual(['sales', 'head', '2']);
    company.getCostCenters = async () => [{ id: '1' }, { id: '3' }];
    expect(whoPays((await open()).form)).toEqual(['sales', 'head', undefined]);
  });

  it('fills in the last cost centre of somebody with a single department', async () => {
    const { open, me } = setUp();
    me.getInUseProjects.mockResolvedValue([]);
    me.getDepartments.mockResolvedValue([payers['sales']]);
    const { form } = await open();
    expect(whoPays(form)).toEqual(['sales', 'head', undefined]);
    form.payer.chooseCostCenter(form.trip, { id: '2' });
    expect(whoPays(await form.initiate())).toEqual(['sales', 'head', '2']);
    expect(whoPays((await open()).form)).toEqual(['sales', 'head', '2']);

    // The approver of a deleted project doesn't decide about trips of the department.
    await TestBed.inject(TripDraftService).saveForResubmit({ ...query, feeCollected: 'deleted' });
    expect(whoPays((await open()).form).slice(0, 2)).toEqual(['sales', 'head']);
  });

  it('has no travellers who were chosen for another trip', async () => {
    const { open } = setUp();
    // The list of travellers does this.
    const choose = (form: TripForm, ...ids: string[]) => form.setTravellers((getSession().travellerIds = ids));
    const { form } = await open(modification);
    await choose(form, 'me', 'lead');
    expect([form.travellersIds, (await open()).form.travellersIds]).toEqual([['me', 'lead'], ['me']]);

    const { form: next } = await open();
    await choose(next, 'me', 'lead');
    expect((await next.initiate()).travellersIds).toEqual(['me', 'lead']);
    await next.useHistory({ ...kept(0), staffList: ['me', 'mate'] });
    next.keep();
    expect((await next.initiate()).travellersIds).toEqual(['me', 'mate']);
  });

  it('opens with the known values if some requests get no answer', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { open, me, company } = setUp();
    keys.lastFeeCollected.set(payers['sales']);
    for (const lookUp of [company.getApprovalProcessByCompanyId, me.getInUseProjects, me.getDepartments]) {
      lookUp.mockReturnValueOnce(new Promise<never>(() => {}));
      const opened = vi.fn();
      void open().then(({ form }) => opened(whoPays(form)));
      await vi.advanceTimersByTimeAsync(11_000);
      expect(opened).toHaveBeenCalledExactlyOnceWith(['sales', 'head', undefined]);
    }

    // Nearly all requests now get no answer. The form must still open before the page times out, which happens after 20
    // seconds.
    for (const name of Object.keys(company)) Object.assign(company, { [name]: () => new Promise(() => {}) });
    const getCostCenterById = async (id?: string) => id && new Promise((resolve) => setTimeout(resolve, 10_000));
    Object.assign(company, { getCostCenterById });
    keys.lastCostCenter.set({ id: 'last centre' });
    const opened = vi.fn();
    void open().then(({ form }) => opened(whoPays(form)));
    await vi.advanceTimersByTimeAsync(16_000);
    expect(opened).toHaveBeenCalledExactlyOnceWith(['sales', undefined, undefined]);
  });

  it('fills in neither the user nor a former colleague as approver', async () => {
    const { open, me } = setUp();
    me.getInUseProjects.mockResolvedValue([]);
    me.getDepartments.mockResolvedValue([payers['own']]);
    for (const last of [undefined, { id: 'me' }, { id: 'left' }, { id: 'unknown' }]) {
      keys.lastFeeCollected.set(payers['own']);
      keys.lastApproveUser.set(last);
      expect(whoPays((await open()).form)).toEqual(['own', undefined, undefined]);
    }
    for (const id of ['me', 'left']) {
      await TestBed.inject(TripDraftService).saveForResubmit({ ...query, approveUser: { id } });
      expect((await open()).form.trip.approveUser).toBeUndefined();
    }
  });

  it('shows the times of a modified trip as they were entered, and the city where the trip ends', async () => {
    const { trip } = (await setUp().open(modification)).form;
    const [{ beginDate, endDate }] = trip.destinationList;
    expect([beginDate, endDate].map((time) => formatDate(time, 'D HH:mm'))).toEqual(['7 18:00', '8 09:00']);
    expect(trip.goBackPlace?.id).toBe('elsewhere');
  });

  it('reuses a recent trip without its deleted cost centre and former colleagues, and names them', async () => {
    const { form } = await setUp().open();
    const recent = { ...kept(0), feeCollected: payers['sales'], newCostCenter: { id: 'gone' } };
    await form.useHistory(recent);
    expect([...whoPays(form), form.travellersIds]).toEqual(['sales', 'head', undefined, ['me', 'mate']]);
    await form.useHistory({ ...recent, staffList: ['mate', 'left'] });
    const told = '出差人李娜娜已离开公司，已从名单中移除';
    expect([form.travellersIds, form.formerTravellers]).toEqual([['mate'], told]);
    await form.useHistory({ ...recent, staffList: ['left'] });
    expect([form.travellersIds, form.formerTravellers]).toEqual([['me'], told]);
    await form.setTravellers(['me', 'mate']);
    expect(form.formerTravellers).toBeUndefined();
  });
});

describe('the approver', () => {
  const mate = { id: 'mate' };
  const whoDecides = ({ payer, trip }: TripForm) =>
    payer.companyHasApprovalProcess ? ['process', trip.approveUser] : [trip.approveUser?.id, payer.isApproverFixed];
  const expected = { stream: ['process', undefined], fixed: ['boss', true], sales: ['mate', false] };
  const ids = ['fixed', 'stream', 'sales', 'fixed', 'sales', 'stream'] as const;
  type Open = ReturnType<typeof setUp>['open'];

  it.each<[string, (open: Open, id: string, form?: TripForm) => Promise<TripForm>]>([
    [
      'the last payer',
      async (open, id) => {
        keys.lastFeeCollected.set(payers[id]);
        keys.lastApproveUser.set(mate);
        return (await open()).form;
      },
    ],
    [
      'the payer of a recent trip',
      async (open, id, former) => {
        const form = former ?? (await open()).form;
        await form.useHistory({ ...defaultTrip(), feeCollected: payers[id], approveUser: mate });
        return form;
      },
    ],
    [
      'the payer of a trip that is applied for again',
      async (open, id) => {
        await TestBed.inject(TripDraftService).saveForResubmit({ ...query, feeCollected: id, approveUser: mate });
        return (await open()).form;
      },
    ],
    [
      'the payer of a trip that is modified',
      async (open, id) =>
        (await open({ ...modification, query: { ...query, feeCollected: id, approveUser: mate } })).form,
    ],
  ])('depends on %s', async (_, come) => {
    const { open } = setUp();
    let form: TripForm | undefined;
    for (const id of ids) {
      form = await come(open, id, form);
      expect([id, whoDecides(form)]).toEqual([id, expected[id]]);
    }
  });

  it('is the known one if the server fails, otherwise the user has to choose', async () => {
    const { open, company } = setUp();
    keys.lastApproveUser.set(mate);
    keys.lastFeeCollected.set(payers['sales']);
    company.getApproveUser.mockRejectedValue(new Error());
    expect(whoDecides((await open()).form)).toEqual([undefined, false]);
    expect(whoDecides((await open(modification)).form)).toEqual(['boss', false]);
    // Nobody approves their own trip.
    const own = { ...modification, query: { ...query, approveUser: { id: 'me' } } };
    expect(whoDecides((await open(own)).form)).toEqual([undefined, false]);
    company.getApprovalProcessByCompanyId.mockResolvedValueOnce([{}]);
    const { form } = await open();
    expect(whoDecides(form)).toEqual(['process', undefined]);
    expect(whoDecides(await form.initiate())).toEqual(['process', undefined]);
  });
});

describe('the choice of a payer', () => {
  it.each<[string[], (string | undefined)[], boolean, boolean]>([
    [['single'], ['single', 'lead', 'only centre'], false, false],
    [['single', 'fixed'], ['fixed', 'boss', undefined], true, false],
    [['fixed', 'sales'], ['sales', 'head', undefined], false, false],
    [['fixed', 'headless'], ['headless', 'boss', undefined], false, false],
    [['stream', 'sales'], ['sales', 'head', undefined], false, false],
    [['sales', 'stream'], ['stream', undefined, undefined], false, true],
    [['fixed', 'own'], ['own', undefined, undefined], false, false],
  ])('after %j leads to %j', async (choices, expected, isFixed, hasProcess) => {
    const { form, choose } = await setUp().open();
    for (const id of choices) await choose(id);
    expect([whoPays(form), form.payer.isApproverFixed, form.payer.companyHasApprovalProcess]).toEqual([
      expected,
      isFixed,
      hasProcess,
    ]);
    const lastApprover = hasProcess ? 'head' : expected[1];
    expect([keys.lastFeeCollected.get()?.id, keys.lastApproveUser.get()?.id]).toEqual([expected[0], lastApprover]);
  });

  it('keeps the cost centre for the same payer, and changes nothing if the server fails', async () => {
    const { open, company } = setUp();
    const { form, choose } = await open();
    await choose('sales');
    form.payer.chooseCostCenter(form.trip, { id: '2' });
    await choose('sales');
    company.getApproveUser.mockRejectedValueOnce(new Error());
    await expect(choose('single')).rejects.toThrow();
    expect(whoPays(form)).toEqual(['sales', 'head', '2']);
    await choose('fixed');
    expect(localStorage.getItem('newCostCenter')).toBe('""');
  });
});

describe('a submission', () => {
  type Server = ReturnType<typeof setUp>['server'];

  it.each<[string, (server: Server) => unknown, string]>([
    [
      'there is no budget',
      (server) => server.askForBudget.mockRejectedValueOnce(ERR.TRAVEL_BUDGET_NOT_FOUND()),
      'noBudget',
    ],
    ['the budget is refused', (server) => server.askForBudget.mockRejectedValueOnce(new Error()), 'failed'],
    ['an item has no budget', (server) => server.budgetOf.mockResolvedValueOnce(-1), 'noBudget'],
    ['the request cannot be read', (server) => server.budgetOf.mockRejectedValueOnce(new Error()), 'failed'],
    ['the hand-over is refused', (server) => server.submitToApprover.mockRejectedValueOnce(new Error()), 'failed'],
  ])('keeps form, modification and the draft of another trip when %s', async (_, spoil, end) => {
    const { open, server, loading } = setUp();
    keys.storedTrip.set({ ...defaultTrip(), origin: payers['sales'], regenerate: true });
    const draft = keys.storedTrip.get();
    const { form, submit } = await open(modification);
    spoil(server);
    expect(await submit().catch(() => ({ end: 'failed' }))).toMatchObject({ end });
    expect(loading.level).toBe(0);
    expect(JSON.stringify({ ...localStorage })).not.toContain('secret');

    expect(await submit()).toEqual({ end: 'submitted', approveId: 'request' });
    const sent = { modifiedId: 'old request', tripPlanId: 'old plan', modfiyReason: '改期', staffList: ['me', 'mate'] };
    expect(server.askForBudget.mock.lastCall).toMatchObject([sent, 'secret']);
    expect([form.isModifiedTripPlan, keys.storedTrip.get(), form.travellersIds]).toEqual([false, draft, ['me']]);
  });

  it('sends the new token if the old one was refused', async () => {
    const { open, server } = setUp();
    const { submit } = await open(modification);
    const getToken = vi.spyOn(TestBed.inject(CommonDataService), 'getToken');
    server.refreshToken.mockImplementationOnce(async () => void getToken.mockResolvedValue({ token: 'new' }));
    expect(await submit()).toMatchObject({ end: 'submitted' });
    expect(server.askForBudget.mock.lastCall?.[1]).toBe('new');
  });

  it('stops if the approver or a traveller has left the company', async () => {
    const { open, server, staff } = setUp();
    const { form, submit } = await open(modification);
    staff.find(({ id }) => id === 'boss')!.deletedAt = new Date();
    form.payer.chooseApprover(form.trip, { id: 'boss', name: '罗总' });
    expect(await submit()).toEqual({ end: 'stopped', messages: ['审批人罗总已离开公司，请重新选择审批人'] });
    expect([form.trip.approveUser, keys.lastApproveUser.get()]).toEqual([undefined, undefined]);
    expect(server.askForBudget).not.toHaveBeenCalled();
    form.payer.chooseApprover(form.trip, { id: 'lead', name: '李主管' });
    server.submitToApprover.mockImplementationOnce(async () => {
      staff.find(({ id }) => id === 'lead')!.deletedAt = new Date();
      throw new Error();
    });
    expect(await submit()).toEqual({ end: 'stopped', messages: ['审批人李主管已离开公司，请重新选择审批人'] });
    form.payer.chooseApprover(form.trip, { id: 'head' });
    Object.assign(
      staff.find(({ id }) => id === 'mate')!,
      { name: '李娜娜', deletedAt: new Date() },
    );
    expect(await submit()).toEqual({ end: 'stopped', messages: ['出差人李娜娜已离开公司，已从名单中移除'] });
    expect(await submit()).toMatchObject({ end: 'submitted' });
    expect(server.askForBudget.mock.lastCall?.[0].staffList).toEqual(['me']);
  });

  it('lets the user replace a payer that no longer exists, also if the modified trip has begun', async () => {
    const { open, server } = setUp();
    const [stay] = query.destinationPlacesInfo;
    const begun = { ...query, destinationPlacesInfo: [{ ...stay, leaveDate: now().subtract(1, 'day').toISOString() }] };
    const { form, submit } = await open({ ...modification, query: begun });
    const locks = new TripLocks(form);
    server.askForBudget.mockRejectedValueOnce(new Error('系统繁忙'));
    await expect(submit()).rejects.toThrow('系统繁忙');
    expect(locks.payer).toBe(true);

    vi.spyOn(TestBed.inject(OrganisationService), 'payer').mockResolvedValueOnce(undefined);
    server.askForBudget.mockRejectedValueOnce(new Error('部门/项目已不存在，请重新选择'));
    await expect(submit()).rejects.toThrow('部门/项目已不存在，请重新选择');
    expect([form.trip.feeCollected, locks.payer]).toEqual([undefined, false]);
  });

  it('stores the two newest routes, and sends no trip without costs to an approver', async () => {
    const { open, server } = setUp();
    server.budgetOf.mockResolvedValue(0);
    for (const originPlace of ['first', 'second', 'third', 'third']) {
      await TestBed.inject(TripDraftService).saveForResubmit({ ...query, originPlace });
      expect(await (await open()).submit()).toMatchObject({ end: 'submitted' });
    }
    expect(keys.tripHistory.get().map(({ origin }) => origin?.id)).toEqual(['third', 'second']);
    expect(keys.storedTrip.get()).toMatchObject({ regenerate: false, destinationList: [] });
    expect(server.submitToApprover).not.toHaveBeenCalled();
  });

  it('deletes the stored trip once the server has accepted it, even if another page covers the form first', async () => {
    const search = {
      destination: { id: 'paris', name: '' },
      leaveDate: '2090-01-07',
      bookingType: EBudgetInfoType.HOTEL,
    };
    const { open } = setUp();
    const { form, choose, submit } = await open({ tripData: search });
    await choose('single');
    form.trip.destinationList[0].reason = '拜访客户并洽谈明年的合同';
    const left = vi.fn(async () => {
      form.keep();
      expect([form.trip.destinationList.length, keys.storedTrip.get()?.destinationList]).toEqual([1, []]);
    });
    expect(await submit(left)).toMatchObject({ end: 'submitted' });
    expect(left).toHaveBeenCalledOnce();
    expect((await form.initiate()).trip.destinationList).toEqual([]);
  });

  it('keeps another trip that was begun before the answer came', async () => {
    const { open, server } = setUp();
    await TestBed.inject(TripDraftService).saveForResubmit(query);
    const { submit } = await open();
    server.submitToApprover.mockImplementationOnce(async () =>
      keys.storedTrip.set({ ...defaultTrip(), origin: payers['sales'] }),
    );
    expect(await submit()).toMatchObject({ end: 'submitted' });
    expect(keys.storedTrip.get()?.origin?.id).toBe('sales');
  });

  it('stores nothing if the token refresh or a check fails', async () => {
    const { open, server } = setUp();
    const { form, submit } = await open(modification);
    server.refreshToken.mockRejectedValueOnce(new Error('登录已失效'));
    await expect(submit()).rejects.toThrow('登录已失效');
    form.trip.newCostCenter = undefined;
    expect(await submit()).toEqual({ end: 'stopped', messages: ['请选择结算中心'] });
    expect([keys.tripHistory.get(), server.askForBudget.mock.calls]).toEqual([[], []]);
  });
});
