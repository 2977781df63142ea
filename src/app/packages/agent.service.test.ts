/*
 * Runs `mayReserve` against a table of trip items and supplier lists, then `hasMatchContract` on
 * its own with a failing request. The requests, the current staff member, the alert box and the
 * loading counter are replaced, so the checks of `AgentService` run for real on invented
 * suppliers. A row passes if the answer, the alert text and the balance of the loading counter all
 * agree.
 */
import { TestBed } from '@angular/core/testing';
import { API } from '@api/rpc/client';
import { Overlays } from '@app/navigation';
import { type Agent, EAgentServiceType, EAgentStatus } from '@models/company/agent.enums';
import { Staff } from '@models/staff/staff';
import { ETripType } from '@models/trip/trip.enums';
import { CfLoadingService } from '@ui/loading/loading-counters';
import { AgentService } from './agent.service';

const { FLIGHT, TRAIN, HOTEL_PREPAY, FLIGHT_ABROAD, HOTEL_ABROAD } = EAgentServiceType;
const { OK_USE, STOP_USE } = EAgentStatus;
/**
 * `service` decides which contract or booking kind an agent covers, while `type` is compared for
 * trips abroad. `agent(FLIGHT, FLIGHT_ABROAD)` therefore has a flight contract and also handles
 * flights abroad.
 */
const agent = (service: EAgentServiceType, type = service, status = OK_USE): Agent => ({ service, type, status });

/**
 * `budgetInfo` occurs both as an object and as JSON text, because the service has to read both.
 * One place abroad, origin or destination, is enough to make a journey count as abroad.
 */
const items = {
  flight: { type: ETripType.OUT_TRIP, budgetInfo: { trafficType: 1 } },
  'flight from abroad': { type: ETripType.BACK_TRIP, budgetInfo: '{"trafficType":1,"originPlace":{"isAbroad":true}}' },
  'train abroad': { type: ETripType.OUT_TRIP, budgetInfo: { trafficType: 0, destination: { isAbroad: true } } },
  'hotel abroad': { type: ETripType.HOTEL, budgetInfo: { city: { isAbroad: true } } },
  allowance: { type: ETripType.SUBSIDY, budgetInfo: {} },
};

afterEach(() => vi.restoreAllMocks());

// The last column is the end of the alert text, or undefined if booking is allowed. In the sixth
// row the stopped flight agent still counts as a contract, but the active hotel agent means that
// the company has suppliers of its own. None of them covers journeys, so the platform's flight
// agent doesn't help and '国内交通预订' is reported.
it.each<[keyof typeof items, Agent[], Agent[] | 'fails', string | undefined]>([
  ['flight', [agent(TRAIN)], [], undefined],
  ['flight', [agent(HOTEL_PREPAY)], [], '交通合同'],
  ['allowance', [agent(FLIGHT)], [], '交通合同'],
  ['hotel abroad', [], [], '酒店合同'],
  ['flight', [agent(FLIGHT, FLIGHT, STOP_USE)], [], undefined],
  ['flight', [agent(FLIGHT, FLIGHT, STOP_USE), agent(HOTEL_PREPAY)], [agent(FLIGHT)], '国内交通预订'],
  ['hotel abroad', [agent(HOTEL_PREPAY, HOTEL_ABROAD, STOP_USE), agent(FLIGHT)], [], '国际酒店预订'],
  ['flight from abroad', [agent(FLIGHT)], [agent(FLIGHT, FLIGHT_ABROAD, STOP_USE)], '国际预订'],
  ['flight from abroad', [agent(FLIGHT, FLIGHT_ABROAD)], [], undefined],
  ['train abroad', [agent(FLIGHT, FLIGHT_ABROAD), agent(TRAIN)], [], '国际预订'],
  ['hotel abroad', [agent(HOTEL_PREPAY)], [agent(HOTEL_PREPAY, HOTEL_ABROAD)], undefined],
  ['hotel abroad', [agent(HOTEL_PREPAY)], 'fails', undefined],
])(
  'for a %s with the suppliers %j and %j of the platform, reports as missing: %s',
  async (item, own, platform, missing) => {
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(Staff, 'getCurrent').mockResolvedValue(new Staff({ id: 's1' }));
    // Has to be in place before `AgentService` is injected, because the service calls `API.module`
    // while it is constructed.
    vi.spyOn(API, 'module').mockReturnValue({
      getCompanyInfo: async () => own,
      getCFAgentSupplier: async () => (platform === 'fails' ? Promise.reject(new Error()) : platform),
    } as never);
    const alerts: string[] = [];
    let loading = 0;
    TestBed.configureTestingModule({
      providers: [
        { provide: Overlays, useValue: { alert: ({ title }: { title: string }) => alerts.push(title) } },
        { provide: CfLoadingService, useValue: { start: () => loading++, end: () => loading-- } },
      ],
    });

    expect(await TestBed.inject(AgentService).mayReserve(items[item])).toBe(!missing);
    expect(alerts).toEqual(missing ? [`您的供应商暂未开通${missing}`] : []);
    // Each start needs its end, also when the platform's request rejects.
    expect(loading).toBe(0);
  },
);

it('does not report a missing contract if the request fails', async () => {
  const getCompanyInfo = vi.fn().mockResolvedValueOnce([agent(TRAIN)]);
  vi.spyOn(API, 'module').mockReturnValue({ getCompanyInfo } as never);
  const alert = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: { alert } }] });
  const agents = TestBed.inject(AgentService);
  expect(await agents.hasMatchContract(ETripType.OUT_TRIP)).toBe(true);
  // The first call had an answer, so the same service now shows that a rejection is passed on and
  // isn't taken for an empty list of contracts.
  getCompanyInfo.mockRejectedValue(new Error('offline'));
  await expect(agents.hasMatchContract(ETripType.OUT_TRIP)).rejects.toThrow('offline');
  expect(alert).not.toHaveBeenCalled();
});
