/*
 * Lists the staff of a group page by page, and lets taps add or remove ids in an array shared with
 * the parent. A timer starts the first load, which fetches the current user before the group's
 * staff. Each loaded page then carries the function that loads the page after it.
 */
import { Component, type OnDestroy, booleanAttribute, input } from '@angular/core';
import { type Pager } from '@api/model';
import { Staff } from '@models/staff/staff';
import { type ListPage, PagedList } from '@shared/paged-list';
import { ListEndComponent } from '@ui/list-end.component';
import { PersonRowComponent } from './person-row.component';

/** A department or a project. */
interface StaffGroup {
  name?: string | null;
  getStaffs(): Promise<Pager<Staff>>;
}

/** A tap on a person changes the page's array `selectValues`. */
@Component({
  selector: 'app-staff-in-department',
  imports: [ListEndComponent, PersonRowComponent],
  templateUrl: './staff-in-department.component.html',
})
export class StaffInDepartmentComponent implements OnDestroy {
  readonly selectValues = input.required<string[]>();
  readonly department = input.required<StaffGroup>();
  /** Whether the department's name is displayed above its staff. */
  readonly isOrganization = input(false, { transform: booleanAttribute });

  protected currentStaff?: Staff;
  protected readonly list = new PagedList(() => this.firstPage());
  /**
   * Destroying the component within these 200 ms cancels the timer, so no request is sent.
   */
  private readonly start = setTimeout(() => this.initPage(), 200);

  ngOnDestroy(): void {
    clearTimeout(this.start);
  }

  /** Call this method after `department` has changed. */
  async initPage(): Promise<void> {
    await this.list.reload();
    // A failed load is kept in `list.error`. Throwing it again makes the promise of `initPage`
    // reject too.
    if (this.list.error) throw this.list.error;
  }

  protected updateSelected({ id }: Staff): void {
    const chosen = this.selectValues();
    // The array is changed in place, because the parent holds the same one. With `['s2', 's0']`, a
    // tap on `s1` appends it, and a second tap removes it.
    const at = chosen.indexOf(id);
    if (at < 0) chosen.push(id);
    else chosen.splice(at, 1);
  }

  private async firstPage(): Promise<ListPage<Staff>> {
    this.currentStaff = await Staff.getCurrent();
    const pager = await this.department().getStaffs();
    // `hasNextPage` is only asked here. Later pages always offer `next`, and the list ends when
    // `nextPage` resolves with nothing.
    return { items: present(pager), next: pager.hasNextPage() ? () => nextPage(pager) : undefined };
  }
}

/** An empty page ends the list. */
async function nextPage(pager: Pager<Staff>): Promise<ListPage<Staff>> {
  const page = await pager.nextPage();
  return page ? { items: present(page), next: () => nextPage(page) } : { items: [] };
}

function present(pager: Pager<Staff>): Staff[] {
  return pager.filter((staff) => staff !== null);
}
