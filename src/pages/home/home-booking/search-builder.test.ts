import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { BookingPeopleService } from '@app/packages/booking-callbacks/booking-people.service';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { type Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { EBudgetInfoType, ETripType } from '@models/trip/trip.enums';
import { of } from 'rxjs';
import { SearchBuilder, type SearchForm } from './search-builder';

const { FLIGHT, TRAIN, HOTEL } = EBudgetInfoType;
const cities = [
  { id: '1', name: '杭州' },
  { id: '2', name: '北京' },
  { id: '3', name: '上海' },
];
const [hangzhou, beijing, shanghai] = cities.map((city) => ({ ...city, shortName: '' }));
const staff = { id: 's1', name: '林晓舟', mobile: '138', companyId: 'c1' } as Staff;
const form: SearchForm = { staff, leaveDate: '2024-05-01T23:30:00', arrivalDate: '2024-04-30T09:00:00' };
const common = { contact: { name: '林晓舟', mobile: '138', companyId: 'c1' } };
const orderOptions = { organizeType: '', organizeId: '', causeType: '', cause: '' };
const own = { staffId: 's1', fullName: '晓舟', mobile: '139' };
const passport = { lastCheckType: 2, CertificatesObj: { 2: { ...own, idNo: 'E1' } } };

const journey = { id: 'd1', tripPlanId: 'p1', type: ETripType.BACK_TRIP, deptCity: '1', arrivalCity: '2' };
const stay = {
  ...{ id: 'd2', tripPlanId: 'gone', type: ETripType.HOTEL, city: '2' },
  ...{ checkInDate: '2024-05-03T20:00+08:00', checkOutDate: '2024-05-05T11:00+08:00' },
};

let traveller: unknown;

/** Builds a search, and leaves out its undefined fields. */
async function build(type: EBudgetInfoType, entered: object = {}) {
  const centers = [
    { id: 'first', isDefault: true },
    { id: 'usual', isDefault: true },
    { id: 'other', isDefault: false },
  ];
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpClient, useValue: { request: () => of({ code: 0, data: centers }) } },
      {
        provide: ModelsService,
        useValue: { tripPlan: { get: async (id: string) => (id === 'p1' ? { newCostCenterId: 'of plan' } : null) } },
      },
      {
        provide: CityService,
        useValue: { fetchCityMap: async (code: string) => cities.find(({ id }) => id === code) },
      },
      {
        provide: BookingPeopleService,
        useValue: {
          getTraveller: async () => traveller,
          getUserInfo: async () => [{ id: 's1', name: '晓舟', mobile: '139' }],
        },
      },
    ],
  });
  const search = await TestBed.inject(SearchBuilder).build({ ...form, ...entered }, type);
  return typeof search === 'string' ? search : JSON.parse(JSON.stringify(search));
}

beforeEach(() => (traveller = passport));

it('searches flights for an approved trip, whose cost centre pays', async () => {
  expect(await build(FLIGHT, { currentTrip: journey as AnyTripDetail })).toEqual({
    ...common,
    searchObj: { departCity: hangzhou, arriveCity: beijing, date: '2024-05-01' },
    travellerList: [passport],
    tripId: 'p1',
    tripDetailId: 'd1',
    tripType: 1,
    orderOptions: { ...orderOptions, costCenterId: 'of plan' },
  });
});

it('searches trains without a trip, for a user without an identity document', async () => {
  traveller = { lastCheckType: 1, CertificatesObj: {} };
  const card = { ...own, idNo: '', certificateType: 1 };
  expect(await build(TRAIN, { origin: shanghai, destination: hangzhou })).toEqual({
    ...common,
    searchObj: { departCity: shanghai, arriveCity: hangzhou, date: '2024-05-01' },
    travellerList: [{ lastCheckType: 1, CertificatesObj: { 1: card } }],
    tripId: '',
    detailId: '',
    tripType: '',
    orderOptions: { ...orderOptions, costCenterId: 'usual' },
  });
});

it('searches hotels near the landmark of the trip, even if the dates are in the wrong order', async () => {
  const selectAddress = { selectName: '国贸中心', latitude: 39.9, longitude: 116.4 };
  const search = {
    ...common,
    searchObj: { arriveCity: beijing, inDate: '2024-05-01', outDate: '2024-04-30' },
    plannedStay: { inDate: '2024-05-03', outDate: '2024-05-05' },
    travellerIds: ['s1'],
    tripId: 'gone',
    detailId: 'd2',
    tripType: 2,
    orderOptions: { ...orderOptions, costCenterId: 'usual' },
  };
  const currentTrip = { ...stay, budgetInfo: JSON.stringify({ selectAddress }) };
  const landmark = { latitude: 39.9, longitude: 116.4, name: '国贸中心' };
  expect(await build(HOTEL, { currentTrip })).toEqual({ ...search, landmark });
  TestBed.resetTestingModule();
  const nowhere = { latitude: null, longitude: null, name: null };
  const budgetInfo = { selectAddress: { latitude: 39.9, longitude: 116.4 } };
  expect(await build(HOTEL, { currentTrip: { ...stay, budgetInfo } })).toEqual({ ...search, landmark: nowhere });
});

it.each<[string, EBudgetInfoType, object]>([
  ['出发地/目的地不可为空', FLIGHT, { origin: hangzhou }],
  ['出发地与目的地不能相同', FLIGHT, { origin: hangzhou, destination: hangzhou }],
  ['住宿地不可为空', HOTEL, {}],
  ['请选择出发日期', TRAIN, { currentTrip: journey, leaveDate: undefined }],
  ['请选择入住和离店日期', HOTEL, { origin: beijing, arrivalDate: undefined }],
])('returns a message if a value is missing or wrong: %s', async (message, type, own) => {
  expect(await build(type, own)).toBe(message);
});
