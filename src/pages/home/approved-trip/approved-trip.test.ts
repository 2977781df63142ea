import { CUSTOM_ELEMENTS_SCHEMA, DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Overlays, PAGE_PARAMS, PageStack } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { Staff } from '@models/staff/staff';
import { EBudgetInfoType, EOrderStatus, ETripType } from '@models/trip/trip.enums';
import { EventBus } from '@shared/event-bus';
import { ApprovedTripComponent } from './approved-trip.component';
import { ApprovedTripPage } from './approved-trip.page';
import { tripChosen } from './trip-chosen';

const { FLIGHT, HOTEL } = EBudgetInfoType;
const { OUT_TRIP, BACK_TRIP } = ETripType;
const { SUCCESS, REFUND_SUCCESS, WAIT_PAYMENT, WAIT_SUBMIT } = EOrderStatus;
const names: Record<string, string> = { '1': '杭州', '2': '北京', '3': '纽约' };
const fetchCityMap = async (id: string) =>
  names[id] && { id, name: names[id], timezone: id === '3' ? 'America/New_York' : undefined };
/** March 7 in New York, but already March 8 in China. */
const evening = '2024-03-07T23:00:00Z';
const abroad = { deptCity: '1', arrivalCity: '3', leaveDate: evening };
const flight = (day: string, reserveStatus = WAIT_SUBMIT) => ({
  id: day,
  reserveStatus,
  deptCity: '1',
  arrivalCity: '2',
  leaveDate: `2024-${day}`,
});

beforeEach(() => TestBed.configureTestingModule({ providers: [{ provide: CityService, useValue: { fetchCityMap } }] }));

it.each<[string, EBudgetInfoType, object]>([
  ['杭州-北京(03月07日)', FLIGHT, flight('03-07')],
  ['北京(03月07日-03月09日 2晚)', HOTEL, { city: '2', checkInDate: '2024-03-07', checkOutDate: '2024-03-09' }],
  ['杭州-纽约(03月07日)', FLIGHT, { ...abroad, type: OUT_TRIP }],
  ['纽约-杭州(03月07日)', FLIGHT, { ...abroad, type: BACK_TRIP, deptCity: '3', arrivalCity: '1' }],
  ['纽约(03月07日-03月08日 1晚)', HOTEL, { city: '3', checkInDate: evening, checkOutDate: '2024-03-08T14:00:00Z' }],
  ['黄山(03月07日-03月07日 1晚)', HOTEL, { city: '黄山', checkInDate: '2024-03-07', checkOutDate: '2024-03-07' }],
  ['杭州-未知城市(03月07日)', FLIGHT, { ...flight('03-07'), arrivalCity: '1814905' }],
])('shows the cities and dates: %s', async (text, bookingType, tripDetail) => {
  const line = TestBed.createComponent(ApprovedTripComponent);
  line.componentRef.setInput('bookingType', bookingType);
  line.componentRef.setInput('tripDetail', tripDetail);
  await line.whenStable();
  await vi.waitFor(() => {
    line.detectChanges();
    expect(line.nativeElement.textContent).toBe(text);
  });
});

it('shows the reason for the trip, also for the way home, which has none of its own', async () => {
  const line = TestBed.createComponent(ApprovedTripComponent);
  const trips = [
    { tripPlanId: 'other', reason: '参加展会' },
    { tripPlanId: 'trip', reason: '拜访客户' },
    { tripPlanId: 'trip', reason: '' },
  ].map((own) => ({ ...flight('03-07'), ...own }));
  line.componentRef.setInput('bookingType', FLIGHT);
  line.componentRef.setInput('trips', trips);
  for (const [trip, reason] of [
    [trips[0], '参加展会'],
    [trips[2], '拜访客户'],
  ]) {
    line.componentRef.setInput('tripDetail', trip);
    line.detectChanges();
    expect(line.nativeElement.querySelector('small').textContent).toBe(reason);
  }
});

it('lists trips without a booking first, sorted by date, and publishes the selected trip after the page is closed', async () => {
  const trips = [
    ...[flight('05-05'), flight('05-09', SUCCESS)],
    ...[flight('05-10', WAIT_PAYMENT), flight('05-03', REFUND_SUCCESS)],
  ];
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue({ getValidTripDetails: async () => trips } as never);
  const events: unknown[] = [];
  const pop = async () => {
    await Promise.resolve();
    return events.push('left') > 0;
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: Overlays, useValue: {} },
      { provide: PageStack, useValue: { pop } },
      { provide: PAGE_PARAMS, useValue: { bookingType: FLIGHT, currentTrip: trips[0] } },
    ],
  }).overrideComponent(ApprovedTripPage, {
    set: { imports: [ApprovedTripComponent], schemas: [CUSTOM_ELEMENTS_SCHEMA] },
  });
  TestBed.inject(EventBus).subscribe(tripChosen, ({ id }) => events.push(id), TestBed.inject(DestroyRef));

  const page = TestBed.createComponent(ApprovedTripPage);
  page.autoDetectChanges();
  const lines = () => [...page.nativeElement.querySelectorAll('h2, button')].map((each) => each.textContent.trim());
  const expected = [
    ...['待预订', '杭州-北京(05月03日)', '杭州-北京(05月05日)'],
    ...['待支付', '杭州-北京(05月10日)', '已有订单', '杭州-北京(05月09日)'],
  ];
  await vi.waitFor(() => expect(lines()).toEqual(expected));
  page.nativeElement.querySelector('button').click();
  await vi.waitFor(() => expect(events).toEqual(['left', '05-03']));
});
