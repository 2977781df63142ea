/*
 * Tests both staff components inside one host page, which passes the same `ids` array to each.
 * `open` renders that page with fake timers and returns helpers that read the displayed text and
 * tap buttons by name. The stubbed `IntersectionObserver` lets a test decide when the end of the
 * list comes into sight, and so when another page is requested.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Pager } from '@api/model';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { EditSelectComponent } from './edit-select.component';
import { StaffInDepartmentComponent } from './staff-in-department.component';

const staff = Array.from({ length: 4 }, (_, index) => new Staff({ id: `s${index}`, name: `员工${index}` }));

/** A list with two staff members per page. */
function pager(offset: number, load = async () => {}): Pager<Staff> {
  // With four people, `pager(0)` holds 0 and 1, and `pager(2)` holds 2 and 3. The second has no
  // next page, because 2 + 2 is not below 4, so its `nextPage` resolves with undefined.
  return Object.assign(staff.slice(offset, offset + 2), {
    hasNextPage: () => offset + 2 < staff.length,
    nextPage: async () => {
      await load();
      return offset + 2 < staff.length ? pager(offset + 2, load) : undefined;
    },
  }) as unknown as Pager<Staff>;
}

@Component({
  imports: [EditSelectComponent, StaffInDepartmentComponent],
  template: `
    <app-staff-in-department [selectValues]="ids" [department]="department" [isOrganization]="true" />
    @if (panel) {
      <app-edit-select [selectValues]="ids" [currentStaff]="self" (update)="updates.push($event)" />
    }
  `,
})
class Page {
  ids = ['s2', 's0'];
  /**
   * The arrow function looks up `this.load` at each call, so a test can replace `load` after the
   * pager was created.
   */
  department = { name: '研发部', getStaffs: async () => pager(0, () => this.load()) };
  load = async () => {};
  panel = false;
  self = staff[0];
  updates: string[][] = [];
}

describe('staff pickers', () => {
  let comeIntoSight: () => void;

  beforeEach(() => {
    // Keeps the callback of the latest observer, so that `comeIntoSight` can report an
    // intersection without any real layout.
    const Observer = class {
      constructor(look: (entries: { isIntersecting: boolean }[]) => void) {
        comeIntoSight = () => look([{ isIntersecting: true }]);
      }
      observe() {}
      disconnect() {}
    };
    vi.stubGlobal('IntersectionObserver', Observer);
    // Makes `s0` the current user, whom the pickers must protect from changes.
    vi.spyOn(Staff, 'getCurrent').mockResolvedValue(staff[0]);
  });

  function open() {
    vi.useFakeTimers();
    const fixture = TestBed.createComponent(Page);
    fixture.detectChanges();
    const element: HTMLElement = fixture.nativeElement;
    // Even with 0 ms, this lets pending promises settle before the page is rendered again.
    const wait = async (time = 0) => {
      await vi.advanceTimersByTimeAsync(time);
      fixture.detectChanges();
    };
    return {
      page: fixture.componentInstance,
      wait,
      rows: () => [...element.querySelectorAll('.cf-row .main')].map((row) => row.textContent.trim()),
      end: () => element.querySelector('list-end')!.textContent.trim(),
      async reachEnd() {
        comeIntoSight();
        await wait();
      },
      canRemove: (name: string) => !!element.querySelector(`[aria-label="移除${name}"]`),
      async tap(name: string) {
        // A button's label takes precedence over its text, so a remove button is found by its full
        // label. A part of the name is enough, and the first match is clicked.
        [...element.querySelectorAll('button')]
          .find((button) => (button.ariaLabel ?? button.textContent).includes(name))!
          .click();
        await wait();
      },
    };
  }
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it('the list loads pages until one is missing, and continues after a failed page', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { page, rows, end, reachEnd, tap, wait } = open();
    // The list starts its first load 200 ms after creation.
    await wait(200);
    expect(rows()).toEqual(['员工0', '员工1']);

    page.load = async () => {
      throw new Error('offline');
    };
    await reachEnd();
    // The retry must succeed, so `load` is restored before the tap on the error text.
    page.load = async () => {};
    await tap('加载失败');
    expect(rows()).toEqual(['员工0', '员工1', '员工2', '员工3']);
    // All four people are displayed, but the list only learns that it is complete from one more
    // request, which finds no page.
    expect(end()).toBe('加载更多...');
    await reachEnd();
    expect(end()).toBe('没有更多');
    expect(rows()).toHaveLength(4);
  });

  it('the user can choose and remove everybody except themselves', async () => {
    const { page, tap, wait } = open();
    const { ids } = page;
    await wait(200);
    await tap('员工1');
    // This tap must have no effect: `s0` was chosen from the start and has to stay.
    await tap('员工0');
    expect(ids).toEqual(['s2', 's0', 's1']);
    await tap('员工1');
    // Checks the identity of the array, because the component must change the page's own array and
    // not replace it.
    expect(page.ids).toBe(ids);
    expect(ids).toEqual(['s2', 's0']);
  });

  it("a tap removes the traveller of this row, even if other travellers couldn't be loaded", async () => {
    const get = async (id: string) => {
      if (id === 'broken') throw new Error('offline');
      return staff.find((person) => person.id === id) ?? null;
    };
    // The provider has to be replaced before `open` creates the first component.
    TestBed.overrideProvider(ModelsService, { useValue: { staff: { get } } });
    const { page, rows, tap, wait, canRemove } = open();
    // `gone` resolves with null and `broken` rejects. Both stand before `s3`, so a list that
    // dropped them would remove the wrong traveller.
    page.ids = ['gone', 's0', 'broken', 's3', 's2'];
    page.panel = true;
    const { ids } = page;
    await wait();
    // The first wait renders the panel, which starts loading its records. The second one displays
    // them.
    await wait();
    expect(rows()).toEqual(['未找到该员工', '员工0', '未找到该员工', '员工3', '员工2']);
    await tap('移除员工3');
    expect(ids).toEqual(['gone', 's0', 'broken', 's2']);
    expect(rows()).toEqual(['未找到该员工', '员工0', '未找到该员工', '员工2']);
    expect(page.updates).toEqual([ids]);
    expect(canRemove('员工0')).toBe(false);
  });
});
