import { MenuService } from './menu.service';

it('finds entries by title and keeps their ids apart', () => {
  const menu = new MenuService();
  const entry = (id: number, title: string) => ({ id, title, badgenum: 0 });
  for (const each of [entry(1, '行程'), entry(2, '订单'), entry(3, '订单'), entry(3, '设置')]) menu.add(each);
  expect(menu.get().map(({ id }) => id)).toEqual([1, 2, 3]);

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
