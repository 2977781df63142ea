import { type HotelFilterGroup, addLists, filterList, newFilterModel, unchoose } from './filter-model';
import { FilterPanel } from './filter-panel';

let model: HotelFilterGroup[];
let panel: FilterPanel;

beforeEach(() => {
  model = newFilterModel();
  const brands = [{ name: '全部', isAll: true }, { name: '云栖' }, { name: '和悦' }];
  addLists(model, {
    areas: {
      trains: filterList('trains', '火车站/地铁', [{ id: 1, name: '南站' }]),
      polities: filterList('polities', '行政区'),
      businessZones: filterList('businessZones', '商业圈', [{ id: 'z', name: '金融街' }]),
      airports: filterList('airports', '机场'),
    },
    beds: filterList('bed', '床型', [{ id: 0, name: '大床' }]),
    brands: { ...filterList('lowBrand', '快捷酒店', brands), radio: false, isAll: true },
  });
  panel = new FilterPanel(model);
});

/** Taps each item, after opening its group and its list like a user. */
function tap(...names: string[]): void {
  for (const name of names) {
    const has = ({ options }: { options: { name: string }[] }) => options.some((item) => item.name === name);
    const group = model.find(({ options }) => options.some(has))!;
    const list = group.options.find(has)!;
    panel.choseSortType(group);
    if (!group.hiddenSecond) panel.choseSortType2(list);
    panel.lastChose(
      list.options.find((item) => item.name === name)!,
      list,
    );
  }
}

const chosen = () => panel.freshSort().filter.map(({ name }) => name);
const dotted = () => model.filter((group) => panel.hasFilterChecked(group)).map(({ name }) => name);

it.each([
  ['金融街 南站', '南站'],
  ['金融街 四星/高档', '四星/高档'],
  ['1公里内 金融街', '1公里内 金融街'],
  ['金融街 1公里内', '1公里内'],
  ['四星/高档 五星/豪华 4.5分以上', '五星/豪华 4.5分以上'],
  ['大床 大床', ''],
  ['和悦 云栖 大床', '大床 云栖 和悦'],
  ['云栖 全部', '低端酒店'],
  ['全部 云栖', '云栖'],
])('after taps on %s, the chosen filters are "%s"', (taps, left) => {
  tap(...taps.split(' '));
  expect(chosen().join(' ')).toBe(left);
});

it("returns the service's ids if there are any", () => {
  tap('大床', '金融街');
  const common = { flag: true, timesTamp: expect.any(Number) };
  expect(panel.freshSort().filter).toStrictEqual([
    { ...common, type: 'businessZones', name: '金融街', id: 'z' },
    { ...common, type: 'bed', name: '大床' },
  ]);
});

it('opens with the stars, and later with the last group; groups without lists are hidden', () => {
  expect([panel.list?.keyName, dotted()]).toEqual(['hotelStar', []]);
  tap('金融街');
  expect(new FilterPanel(model).list?.keyName).toBe('distance');
  expect(new FilterPanel(newFilterModel()).groups.map(({ name }) => name)).toEqual(['星级/评分', '价格', '距离']);
});

it.each([
  [300, 1500, '¥300~¥1500+'],
  [0, 800, '¥0~¥800'],
  [0, 1500, ''],
])('shows the prices from %i to %i as "%s"', (lower, upper, text) => {
  panel.choseSortType(model[1]);
  panel.priceChange({ lower, upper });
  expect(panel.priceText).toBe(text);
  expect(panel.freshSort().filter.map(({ price }) => price)).toEqual(
    text ? [{ lowerPrice: lower, upperPrice: upper }] : [],
  );
});

it('the price range stays after a reset and when other filters are removed, until the user removes it', () => {
  panel.priceChange({ lower: 200, upper: 800 });
  tap('四星/高档', '大床');
  unchoose(model, panel.freshSort().filter[0]);
  expect(dotted()).toEqual(['价格', '床型']);

  const { flag, filter } = panel.resetSort();
  expect([flag, filter.map(({ name }) => name)]).toEqual([false, ['价格']]);
  unchoose(model, filter[0]);
  expect(chosen()).toEqual([]);
});
