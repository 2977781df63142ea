import {
  type CheckedFilter,
  type HotelFilterGroup,
  type HotelFilterItem,
  type HotelFilterList,
  type HotelFilterResult,
  type PriceRange,
  anyPrice,
  brandTiers,
  isAnyPrice,
  itemsOf,
} from './filter-model';

/** The choices are stored in `model`, so they stay when the panel closes. */
export class FilterPanel {
  group!: HotelFilterGroup;
  /** Undefined while the price range is shown. */
  list?: HotelFilterList;

  /** The panel opens with the first list of the group that was shown last. */
  constructor(private readonly model: HotelFilterGroup[]) {
    this.choseSortType(model.find(({ flag }) => flag) ?? model[0]);
  }

  get groups(): HotelFilterGroup[] {
    return this.model.filter(({ options, isPrice }) => options.length || isPrice);
  }

  /** "¥300~¥1500+", or empty if the user accepts any price. */
  get priceText(): string {
    const range = this.group.structure;
    if (!range || isAnyPrice(range)) return '';
    return `¥${range.lower}~¥${range.upper}${range.upper === anyPrice.upper ? '+' : ''}`;
  }

  hasFilterChecked(group: HotelFilterGroup): boolean {
    return group.structure ? !isAnyPrice(group.structure) : itemsOf(group).some(({ flag }) => flag);
  }

  choseSortType(group: HotelFilterGroup): void {
    this.group = group;
    for (const each of this.model) each.flag = each === group;
    this.show(group.options[0]);
  }

  choseSortType2(list: HotelFilterList): void {
    if (this.group.isAll) for (const item of itemsOf(this.group)) item.flag = false;
    this.show(list);
  }

  lastChose(tapped: HotelFilterItem, list: HotelFilterList): void {
    this.resetDistanceSort(list);
    const isAlone = tapped.isAll || list.radio;
    for (const item of list.options) {
      if (isAlone ? item.name === tapped.name : item === tapped) {
        item.flag = !item.flag;
        item.timesTamp = Date.now();
      } else if (isAlone) item.flag = false;
    }
    const [first] = list.options;
    if (!isAlone && list.isAll && first.isAll) first.flag = false;
  }

  priceChange({ lower, upper }: PriceRange): void {
    for (const group of this.model) {
      if (group.structure) Object.assign(group, { structure: { lower, upper }, timesTamp: Date.now() });
    }
  }

  /** Resets all filters except the price range, after a tap on 恢复默认. */
  resetSort(): HotelFilterResult {
    for (const group of this.model) {
      for (const item of itemsOf(group)) item.flag = !!brandTiers[group.key] && !!item.isAll;
    }
    return { flag: false, filter: this.forMatFilter() };
  }

  /** A tap on 确定. */
  freshSort(): HotelFilterResult {
    return { flag: true, filter: this.forMatFilter() };
  }

  private show(list: HotelFilterList | undefined): void {
    this.list = list;
    for (const each of this.group.options) each.flag = each === list;
  }

  /** A tap on any item also clears the areas that were chosen in other lists. A chosen distance stays. */
  private resetDistanceSort(tapped: HotelFilterList): void {
    for (const list of this.model.find(({ key }) => key === 'distance')?.options ?? []) {
      if (list.keyName === 'distance' || list.keyName === tapped.keyName) continue;
      list.flag = false;
      for (const item of list.options) item.flag = false;
    }
  }

  private forMatFilter(): CheckedFilter[] {
    return this.model.flatMap((group) => {
      if (group.structure) return priceFilter(group, group.structure);
      const countsAll = ['starScore', 'bedType', 'distance'].includes(group.key);
      return group.options.filter(({ flag }) => countsAll || flag).flatMap(filtersOf);
    });
  }
}

function priceFilter({ name, timesTamp }: HotelFilterGroup, range: PriceRange): CheckedFilter[] {
  if (isAnyPrice(range) || !timesTamp) return [];
  return [{ type: 'price', name, flag: true, timesTamp, price: { lowerPrice: range.lower, upperPrice: range.upper } }];
}

function filtersOf({ keyName: type, options }: HotelFilterList): CheckedFilter[] {
  return options.flatMap(({ name, id, flag, timesTamp }) => {
    if (!flag || !timesTamp) return [];
    return [{ type, name: (name === '全部' && brandTiers[type]) || name, flag, timesTamp, ...(id ? { id } : {}) }];
  });
}
