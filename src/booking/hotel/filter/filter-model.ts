/** A group in the left column of the filter panel. The list of hotels and the map share these objects. */
export interface HotelFilterGroup {
  key: string;
  name: string;
  /** Whether the panel shows this group. The value stays while the panel is closed. */
  flag: boolean;
  options: HotelFilterList[];
  /** Whether the group has a price range instead of lists. */
  isPrice?: boolean;
  structure?: PriceRange;
  /** When the user last changed the price range, in milliseconds. */
  timesTamp?: number;
  /** Whether the items are shown as tiles. */
  hiddenSecond?: boolean;
  /** Whether the group's choices are cleared when the user opens one of its lists. */
  isAll?: boolean;
}

export interface HotelFilterList {
  /** The `type` of each `CheckedFilter` from this list. */
  keyName: string;
  name: string;
  /** Whether the panel shows this list. */
  flag: boolean;
  /** Whether the user can choose only one item. */
  radio: boolean;
  /**
   * Whether the first item can stand for all items, such as all brands. A tap on another item then deselects the first
   * one.
   */
  isAll?: boolean;
  options: HotelFilterItem[];
}

export interface HotelFilterItem {
  name: string;
  /** The value for a search request. 0 or undefined if the request contains the `name` instead. */
  id?: number | string;
  /** Whether the item is chosen. */
  flag: boolean;
  isAll?: boolean;
  /** When the user last tapped the item, in milliseconds. */
  timesTamp?: number;
}

/** In yuan. */
export interface PriceRange {
  lower: number;
  upper: number;
}

export interface CheckedFilter {
  /** The `keyName` of the list with the chosen item, or "price", or "keyword". */
  type: string;
  name: string;
  flag: true;
  timesTamp: number;
  id?: number | string;
  price?: { lowerPrice: number; upperPrice: number };
}

export interface HotelFilterResult {
  /** False if the user has reset all filters. Then `filter` is ignored. */
  flag: boolean;
  filter: CheckedFilter[];
}

export const areaKinds = ['trains', 'polities', 'businessZones', 'airports'] as const;
export type AreaLists = Record<(typeof areaKinds)[number], HotelFilterList>;

/** The texts that replace 全部 if the user chooses all brands of a list. The keys are the `keyName` of the lists. */
export const brandTiers: Readonly<Partial<Record<string, string>>> = {
  highBrand: '高端酒店',
  middleBrand: '中端酒店',
  lowBrand: '低端酒店',
};

export const anyPrice: Readonly<PriceRange> = { lower: 0, upper: 1500 };

export const isAnyPrice = ({ lower, upper }: PriceRange): boolean =>
  lower === anyPrice.lower && upper === anyPrice.upper;

export const itemsOf = ({ options }: HotelFilterGroup): HotelFilterItem[] => options.flatMap((list) => list.options);

export function filterList(
  keyName: string,
  name: string,
  items: Omit<HotelFilterItem, 'flag'>[] = [],
): HotelFilterList {
  return { keyName, name, flag: false, radio: true, options: items.map((item) => ({ ...item, flag: false })) };
}

/** `addLists` adds the lists of areas, beds and brands later. */
export function newFilterModel(): HotelFilterGroup[] {
  const stars = ['二星/经济', '三星/舒适', '四星/高档', '五星/豪华'].map((name, at) => ({ name, id: at + 2 }));
  const scores = [4.8, 4.5, 4, 3.5].map((id) => ({ name: `${id.toFixed(1)}分以上`, id }));
  const metres = [500, 1000, 2000, 4000, 8000].map((id) => ({
    name: id < 1000 ? `${id}米内` : `${id / 1000}公里内`,
    id,
  }));
  return [
    {
      key: 'starScore',
      name: '星级/评分',
      options: [filterList('hotelStar', '星级', stars), filterList('score', '评分', scores)],
    },
    { key: 'price', name: '价格', options: [], isPrice: true, structure: { ...anyPrice } },
    { key: 'distance', name: '距离', options: [filterList('distance', '直线距离', metres)] },
    { key: 'bedType', name: '床型', options: [] },
    { key: 'lowBrand', name: '品牌', options: [], hiddenSecond: true, isAll: true },
  ].map((group) => ({ ...group, flag: false }));
}

/** A list that hasn't loaded yet is undefined. */
export function addLists(
  model: HotelFilterGroup[],
  { areas, beds, brands }: { areas?: AreaLists; beds?: HotelFilterList; brands?: HotelFilterList },
): void {
  const listsOf = (key: string) => model.find((group) => group.key === key)!.options;
  if (areas) listsOf('distance').push(...areaKinds.map((kind) => areas[kind]));
  if (beds) listsOf('bedType').push(beds);
  if (brands) listsOf('lowBrand').push(brands);
}

/** Deselects the item or price range that a filter came from. */
export function unchoose(model: HotelFilterGroup[], { type, name }: CheckedFilter): void {
  for (const group of model) {
    if (type === 'price' && group.isPrice) Object.assign(group, { structure: { ...anyPrice }, flag: false });
    for (const item of itemsOf(group)) if (item.name === name) item.flag = false;
  }
}
