import { Injectable } from '@angular/core';

export interface MenuEntry {
  id: unknown;
  /** The text shown, by which most operations find an entry. */
  title: string;
  /** The count shown as a badge. */
  badgenum: number;
  [more: string]: unknown;
}

/** The entries of the app's side menu. */
@Injectable({ providedIn: 'root' })
export class MenuService {
  readonly menus: MenuEntry[] = [];
  /** Whether there are unread notices. */
  notie = false;
  /** Whether a swipe from the edge of the screen may open the menu. */
  swipeEnabled = true;

  get(): MenuEntry[] {
    return this.menus;
  }

  getone(title: string): MenuEntry | undefined {
    return this.menus.find((entry) => entry.title === title);
  }

  del(title: string): true | undefined {
    const at = this.indexOf(title);
    if (at < 0) return undefined;
    this.menus.splice(at, 1);
    return true;
  }

  delall(): MenuEntry[] {
    this.menus.length = 0;
    return this.menus;
  }

  /** Appends the entry, unless one with its id is there already. */
  add(entry: MenuEntry): MenuEntry[] {
    if (!this.menus.some(({ id }) => id === entry.id)) this.menus.push(entry);
    return this.menus;
  }

  /** Takes the place of the entry with the same title. */
  set(entry: MenuEntry): MenuEntry | undefined {
    const at = this.indexOf(entry.title);
    if (at < 0) return undefined;
    this.menus[at] = entry;
    return entry;
  }

  /** Counts one more on the badge of the entry with the same title. */
  badge({ title }: Pick<MenuEntry, 'title'>): MenuEntry | undefined {
    const entry = this.getone(title);
    if (entry) entry.badgenum++;
    return entry;
  }

  newnotice(unread: boolean): boolean {
    return (this.notie = unread);
  }

  private indexOf(title: string): number {
    return this.menus.findIndex((entry) => entry.title === title);
  }
}
