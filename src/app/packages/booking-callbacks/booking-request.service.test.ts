import { TestBed } from '@angular/core/testing';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { ETripType } from '@models/trip/trip.enums';
import { BookingRequestService } from './booking-request.service';

const stay = { type: ETripType.HOTEL, city: '2', checkInDate: '2024-05-01' };
const details = [
  { id: 'out', type: ETripType.OUT_TRIP, budget: 900, deptCity: '1', arrivalCity: { id: '2', name: '北京' } },
  { id: 'stay', ...stay, budget: 500, checkOutDate: '2024-05-04' },
  { id: 'day', ...stay, budget: 300, checkOutDate: '2024-05-01', city: null },
  // In the time zone of New York, this stay has two nights.
  {
    id: 'abroad',
    ...stay,
    budget: 800,
    city: '3',
    checkInDate: '2024-05-01T22:00Z',
    checkOutDate: '2024-05-03T13:00Z',
  },
  { id: 'allowance', type: ETripType.SUBSIDY, budget: 100 },
  { id: 'special', type: ETripType.SPECIAL_APPROVE, budget: 2000, deptCity: null, arrivalCity: null },
  { id: 'back', type: ETripType.BACK_TRIP, budget: 800, deptCity: 'unknown', arrivalCity: '1' },
];

/**
 * Call this once per test, because it configures the `TestBed` before it injects the service. The
 * plan is returned for whatever id is asked, so the trip items need no `tripPlanId`.
 */
function reader(staffList: unknown = []) {
  const plan = { budget: 3000, staffList, getTripDetails: async () => details };
  const models = {
    tripPlan: { get: async () => plan },
    tripDetail: { get: async (id: string) => details.find((each) => each.id === id) ?? null },
  };
  const cities: Record<string, object> = {
    1: { name: '杭州' },
    2: { name: '北京' },
    3: { name: '纽约', timezone: 'America/New_York' },
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: ModelsService, useValue: models },
      { provide: CityService, useValue: { fetchCityMap: async (code: string) => cities[code] ?? null } },
    ],
  });
  return TestBed.inject(BookingRequestService);
}

it('lists the budgets of journeys and stays', async () => {
  // 500 for the three nights from 1 to 4 May gives 166.67 a night. The item `day` has no night,
  // which counts as one, so its day price stays 300. The allowance and the special approval are
  // missing from the list, and an unknown or absent city gives an empty name.
  expect(await reader('["a"]').getBudgets('t1')).toEqual({
    totalPrice: 3000,
    travellerNum: 1,
    budgetList: [
      { type: 'OUTTRIP', detailId: 'out', price: 900, deptcityName: '杭州', arrivalCityName: '北京' },
      { type: 'HOTEL', detailId: 'stay', price: 500, dayPrice: '166.66666666666666', cityName: '北京' },
      { type: 'HOTEL', detailId: 'day', price: 300, dayPrice: '300', cityName: '' },
      { type: 'HOTEL', detailId: 'abroad', price: 800, dayPrice: '400', cityName: '纽约' },
      { type: 'BACKTRIP', detailId: 'back', price: 800, deptcityName: '', arrivalCityName: '杭州' },
    ],
  });
});

it('divides the total, each item and each night by the number of travellers', async () => {
  const budgets = reader('["a","b"]');
  const { totalPrice, budgetList } = await budgets.getBudgets('t1');
  // With two travellers, 3000 becomes 1500, and the items of 900, 500, 300, 800 and 800 are halved
  // in their original order.
  expect([totalPrice, ...budgetList.map(({ price }) => price)]).toEqual([1500, 450, 250, 150, 400, 400]);
  // 800 is first halved to 400 for one traveller, then divided by two nights.
  expect(await budgets.getDetailBudgetById('abroad')).toMatchObject({ price: 400, dayPrice: '200' });
});

it('accepts a trip without travellers, a missing id and a special approval, but not a deleted item', async () => {
  const budgets = reader();
  expect((await budgets.getBudgets('t1')).totalPrice).toBe(3000);
  expect(await budgets.getDetailBudgetById('')).toEqual({ type: '', detailId: '', price: 0 });
  expect(await budgets.getDetailBudgetById('special')).toEqual({ type: '', detailId: 'special', price: 2000 });
  await expect(budgets.getDetailBudgetById('gone')).rejects.toMatchObject({ msg: '数据不存在' });
});
