// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { type AnyPageHandle, Navigation } from '@app/navigation';
import { Staff } from '@models/staff/staff';
import { noticeIndexPage, staffInfoPage } from '@pages/home/pages';
import { tripListPage } from '@pages/trip/list/pages';
import { TravelStandardService } from './travel-standard.service';

export interface MenuEntry {
  /**
   * Compared with `===`, so objects used as ids are equal only if they are the same object.
   */
  id: unknown;
  /** The text on screen, by which most methods find an entry. */
  title: string;
  badgenum: number;
  [more: string]: unknown;
}

/** The entries of a side menu. No screen has a side menu yet. */
@Injectable({ providedIn: 'root' })
export class MenuService {
  /**
   * Changed in place and handed out by several methods, so callers who keep the array see later
   * changes.
   */
  readonly menus: MenuEntry[] = [];
  /** Whether there are unread notifications. */
  notie = false;
  private readonly navigation = inject(Navigation);
  private readonly travelStandard = inject(TravelStandardService);

  get(): MenuEntry[] {
    return this.menus;
  }

  getone(title: string): MenuEntry | undefined {
    return this.menus.find((entry) => entry.title === title);
  }

  /**
   * Removes only the first entry with this title. The result is true or undefined, never false.
   */
  del(title: string): true | undefined {
    const at = this.indexOf(title);
    if (at < 0) return undefined;
    this.menus.splice(at, 1);
    return true;
  }

  delall(): MenuEntry[] {
    // Setting the length empties the existing array, which `readonly` allows and which callers may
    // still hold.
    this.menus.length = 0;
    return this.menus;
  }

  add(entry: MenuEntry): MenuEntry[] {
    // An entry with a known id is ignored without a message; the older one stays as it is.
    if (!this.menus.some(({ id }) => id === entry.id)) this.menus.push(entry);
    return this.menus;
  }

  /**
   * The new entry takes the position of the first one with the same title. Without such an entry,
   * nothing is added.
   */
  set(entry: MenuEntry): MenuEntry | undefined {
    const at = this.indexOf(entry.title);
    if (at < 0) return undefined;
    this.menus[at] = entry;
    return entry;
  }

  badge({ title }: Pick<MenuEntry, 'title'>): MenuEntry | undefined {
    const entry = this.getone(title);
    if (entry) entry.badgenum++;
    return entry;
  }

  newnotice(unread: boolean): boolean {
    return (this.notie = unread);
  }

  /**
   * `entries` must not be the array from `get()`, because that is emptied before the loop reads
   * it. Of entries with equal ids, the first stays.
   */
  setupMenu(entries: readonly MenuEntry[]): void {
    this.delall();
    for (const entry of entries) this.add(entry);
  }

  /**
   * One count above zero is enough: 0 and 2 give true. Without counts, the mark is cleared.
   */
  ifNewNotice(counts?: Record<string, { unReadNum: number }>): void {
    this.newnotice(Object.values(counts ?? {}).some(({ unReadNum }) => unReadNum > 0));
  }

  /**
   * Replaces the whole page stack. Both names lead to the trip list and differ only in
   * `isTripPlanList`.
   */
  linkTo(target: AnyPageHandle | 'TripListPage' | 'MyBaoXiao'): void {
    const { rootStack } = this.navigation;
    if (target === 'TripListPage') void rootStack.setRoot(tripListPage, { isTripPlanList: 1 });
    else if (target === 'MyBaoXiao') void rootStack.setRoot(tripListPage, { isTripPlanList: 2 });
    else void rootStack.setRoot(target);
  }

  enterNotice(): void {
    void this.navigation.rootStack.setRoot(noticeIndexPage);
  }

  /**
   * Unlike the methods above, this keeps the current page beneath the new one.
   */
  staffDetail(): void {
    void this.navigation.rootStack.push(staffInfoPage);
  }

  async showTravelPolicy(): Promise<void> {
    // Without a current staff member, `show` gets undefined instead of a standard.
    this.travelStandard.show(await (await Staff.getCurrent())?.getTravelPolicy());
  }

  private indexOf(title: string): number {
    return this.menus.findIndex((entry) => entry.title === title);
  }
}
