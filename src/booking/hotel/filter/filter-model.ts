/** An entry of the panel's left column. List and map share these records, and the panel writes its taps into them. */
export interface HotelFilterGroup {
  key: string;
  name: string;
  /** The group that is shown. It stays set while the panel is closed. */
  flag: boolean;
  options: HotelFilterList[];
  /** The price group has a range in place of lists. */
  isPrice?: boolean;
  structure?: PriceRange;
  /** When the range was last changed. */
  timesTamp?: number;
  /** Its one list is shown as tiles. */
  hiddenSecond?: boolean;
  /** A tap on one of its lists unchooses all its items. */
  isAll?: boolean;
}

export interface HotelFilterList {
  /** Becomes the `type` of the filters that come from it. */
  keyName: string;
  name: string;
  /** The list of its group that is shown. */
  flag: boolean;
  /** One item at most can be chosen. */
  radio: boolean;
  /** Its first item may stand for all. */
  isAll?: boolean;
  options: HotelFilterItem[];
}

export interface HotelFilterItem {
  name: string;
  /** The service's; 0 counts as none. */
  id?: number | string;
  /** Chosen. */
  flag: boolean;
  isAll?: boolean;
  /** When it was last tapped. */
  timesTamp?: number;
}

/** Yuan. */
export interface PriceRange {
  lower: number;
  upper: number;
}

/** A filter that is in force. */
export interface CheckedFilter {
  /** A list's `keyName`, "price" or "keyword". */
  type: string;
  name: string;
  flag: true;
  timesTamp: number;
  id?: number | string;
  price?: { lowerPrice: number; upperPrice: number };
}

export interface HotelFilterResult {
  /** False where the user wants no filters any more, whatever `filter` holds. */
  flag: boolean;
  filter: CheckedFilter[];
}

export const areaKinds = ['trains', 'polities', 'businessZones', 'airports'] as const;
export type AreaLists = Record<(typeof areaKinds)[number], HotelFilterList>;

/** What brands are sorted into, and what choosing all of them is called. */
export const brandTiers: Readonly<Partial<Record<string, string>>> = {
  highBrand: '高端酒店',
  middleBrand: '中端酒店',
  lowBrand: '低端酒店',
};

export const anyPrice: Readonly<PriceRange> = { lower: 0, upper: 1500 };

export const isAnyPrice = ({ lower, upper }: PriceRange): boolean =>
  lower === anyPrice.lower && upper === anyPrice.upper;

export const itemsOf = ({ options }: HotelFilterGroup): HotelFilterItem[] => options.flatMap((list) => list.options);

/** A list for a single choice, with nothing chosen. */
export function filterList(
  keyName: string,
  name: string,
  items: Omit<HotelFilterItem, 'flag'>[] = [],
): HotelFilterList {
  return { keyName, name, flag: false, radio: true, options: items.map((item) => ({ ...item, flag: false })) };
}

/** The groups as a search starts with them. Areas, beds and brands follow through `addLists`. */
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

/** Puts those of the service's lists that could be had into their groups. */
export function addLists(
  model: HotelFilterGroup[],
  { areas, beds, brands }: { areas?: AreaLists; beds?: HotelFilterList; brands?: HotelFilterList },
): void {
  const listsOf = (key: string) => model.find((group) => group.key === key)!.options;
  if (areas) listsOf('distance').push(...areaKinds.map((kind) => areas[kind]));
  if (beds) listsOf('bedType').push(beds);
  if (brands) listsOf('lowBrand').push(brands);
}

/** Takes back in the model what a filter came from. */
export function unchoose(model: HotelFilterGroup[], { type, name }: CheckedFilter): void {
  for (const group of model) {
    if (type === 'price' && group.isPrice) Object.assign(group, { structure: { ...anyPrice }, flag: false });
    for (const item of itemsOf(group)) if (item.name === name) item.flag = false;
  }
}
