import { TestBed } from '@angular/core/testing';
import { Navigation, Overlays } from '@app/navigation';
import { Staff } from '@models/staff/staff';
import { policyBtnPage } from '@pages/trip/detail/pages';
import { MenuService } from './menu.service';

const overlays = { modal: vi.fn(), alert: vi.fn() };

beforeEach(() => {
  // The tested methods don't navigate, so an empty object is enough for `Navigation`.
  const providers = [
    { provide: Navigation, useValue: {} },
    { provide: Overlays, useValue: overlays },
  ];
  TestBed.configureTestingModule({ providers });
});

it('finds entries by title, and adds each id only once', () => {
  const menu = TestBed.inject(MenuService);
  const entry = (id: number, title: string) => ({ id, title, badgenum: 0 });
  // The last entry repeats id 3 and is dropped despite its new title. This is why '设置' can't be
  // found below.
  for (const each of [entry(1, '行程'), entry(2, '订单'), entry(3, '订单'), entry(3, '设置')]) menu.add(each);
  expect(menu.get().map(({ id }) => id)).toEqual([1, 2, 3]);

  // Two entries are called '订单'. The first one, id 2, counts: its badge rises from 0 to 1, then id
  // 4 takes its place and is deleted.
  expect(menu.badge({ title: '订单' })).toMatchObject({ id: 2, badgenum: 1 });
  expect(menu.set(entry(4, '订单'))).toBe(menu.getone('订单'));
  expect(menu.del('订单')).toBe(true);
  expect(menu.get().map(({ id }) => id)).toEqual([1, 3]);
  expect([menu.del('设置'), menu.set(entry(5, '设置')), menu.badge({ title: '设置' })]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});

it('shows the travel standard, or that the company has none', async () => {
  const menu = TestBed.inject(MenuService);
  // `shift()` hands out the standard on the first call and null on the second.
  const standards = [{ id: 'p1' }, null];
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue({ getTravelPolicy: async () => standards.shift() } as never);
  await menu.showTravelPolicy();
  expect(overlays.modal).toHaveBeenCalledWith(policyBtnPage, undefined);
  await menu.showTravelPolicy();
  expect(overlays.alert).toHaveBeenCalledWith(expect.objectContaining({ message: '暂未设置差旅标准,请设置后查看' }));
});
