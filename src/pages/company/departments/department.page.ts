/*
 * Loads one department with its child departments and a paged staff list, and opens the pages and
 * modals that change them. All loading goes through `initDepartment`, which sets `shownId` and
 * `place` before it starts the two loaders that read them. The results of the modals decide which
 * department is loaded next. The same page also serves the list of staff who have left, for which
 * `place` resolves to undefined.
 */
import { Component, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type Department } from '@models/company/department';
import { type StaffOrder, staffOrders } from '@models/staff/staff-list';
import { LoadedRecord } from '@shared/loaded-record';
import { PagedList } from '@shared/paged-list';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type ListOptions } from '@widgets/modal-dialog/list-options';
import { ModalListComponent } from '@widgets/modal-list/modal-list.component';
import { isKeptInApp } from '../dingtalk-link';
import {
  addChildDepartmentPage,
  addStaffPage,
  departmentPage,
  multipleMovePage,
  setDepartmentPage,
  staffDetailPage,
} from '../pages';
import { DepartmentsService, type FoundStaff, formerStaffId } from './departments.service';
import { marksOf } from './staff-entry';
import { StaffRowComponent } from './staff-row.component';

@Component({
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    ListEndComponent,
    ModalListComponent,
    PageStateComponent,
    StaffRowComponent,
    TitleBarComponent,
  ],
  templateUrl: './department.page.html',
  styleUrl: './department.page.scss',
})
export class DepartmentPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly departments = inject(DepartmentsService);
  private readonly dialog = new Tap();

  /**
   * The department for which the page was opened. After moving staff, the page shows their new department until the
   * user enters the page again.
   */
  private departmentId = pageParams(departmentPage)?.departmentId;
  /**
   * The department that is loaded now. It differs from `departmentId` after a move, when the page
   * shows the target department.
   */
  private shownId = this.departmentId;
  /**
   * Undefined until the user picks an order. Until then the request names no order, although
   * `selected` already reports the first option.
   */
  private chosenOrder?: StaffOrder;

  protected readonly leaveStaff = this.departmentId === formerStaffId;
  protected readonly isApp = new LoadedRecord(async () => isKeptInApp((await currentMember()).company));
  /**
   * Shared by `level` and `staffs`, so both work with the same department object. `initDepartment`
   * must assign it before either of them loads.
   */
  private place!: Promise<Department | undefined>;
  protected readonly level = new LoadedRecord(() => this.departments.level(this.shownId, this.place));
  protected readonly staffs = new PagedList(async () => {
    // If the department couldn't be loaded, a retry must load it again.
    const place = await this.place.catch(() => (this.place = this.departments.placeOf(this.shownId)));
    // For staff who have left, `place` is undefined and `staffOf` ignores the order.
    return this.departments.staffOf(place, this.chosenOrder?.value);
  });
  protected readonly marksOf = marksOf;
  protected readonly projectSelector: ListOptions<FoundStaff> = {
    // The search needs a loaded level, because the department's own staff are listed first.
    query: (keyword) => this.departments.search(this.rootDepartment!, keyword),
    done: ({ value: staffId }) => this.stack.push(staffDetailPage, { staffId }),
  };

  /**
   * The department of the loaded level, which is the company's root only if no id was given.
   * Undefined before loading and in the list of staff who have left.
   */
  protected get rootDepartment(): Department | undefined {
    return this.level.value?.department;
  }

  protected get selected(): StaffOrder {
    return this.chosenOrder ?? staffOrders[0];
  }

  /** A department that only has child departments shows no message about missing staff. */
  protected get showsStaffState(): boolean {
    // With no staff and two child departments this is false; with no staff and no rows, or no
    // loaded level, it is true.
    return this.staffs.state !== 'empty' || !this.level.value?.rows.length;
  }

  pageWillEnter(): void {
    this.initPage();
  }

  initPage(): void {
    void this.isApp.reload();
    void this.initDepartment(this.departmentId);
  }

  /**
   * Loads the department with this id, or the root if undefined. Another department restarts both
   * loaders, while the same one is only refreshed.
   */
  private async initDepartment(id: string | undefined): Promise<void> {
    const isOther = id !== this.shownId;
    // Must be worked out before the reload. Only a department that was already loaded here can
    // count as deleted; a missing one on first opening keeps its error.
    const isKnown = !isOther && !!this.rootDepartment;
    this.shownId = id;
    this.place = this.departments.placeOf(id);
    // Not awaited, because only the result of `level` decides whether the department is gone.
    void (isOther ? this.staffs.restart() : this.staffs.refresh());
    await (isOther ? this.level.restart() : this.level.reload());
    // If the department was deleted, this page shows the root department.
    const isGone = isKnown && (this.level.error as { code?: number } | undefined)?.code === ERR.DATA_NOT_EXIST.code;
    // The second call passes undefined, which differs from the old `shownId`, so `isKnown` is
    // false there and the recursion ends after one step.
    if (id && isGone) await this.initDepartment((this.departmentId = undefined));
  }

  /** Lets the user select how the staff are sorted. */
  selectStatus(): void {
    const buttons = staffOrders.map((option) => ({
      text: option.text,
      role: option === this.selected ? 'selected' : undefined,
      handler: () => this.sortBy(option),
    }));
    this.overlays.actionSheet({ buttons: [...buttons, { text: '取消', role: 'cancel' }] });
  }

  private sortBy(option: StaffOrder): void {
    // Must be set before the restart, because the loader of `staffs` reads it.
    this.chosenOrder = option;
    void this.staffs.restart();
  }

  goChildDept(departmentId: string): void {
    void this.stack.push(departmentPage, { departmentId });
  }

  showStaff(staffId: string): void {
    void this.stack.push(staffDetailPage, { staffId, isLeaveStaff: this.leaveStaff });
  }

  addNewStaff(): void {
    void this.stack.push(addStaffPage);
  }

  addDepartment(rootDepartment: Department): void {
    void this.dialog.open(async () => {
      const { data } = await this.overlays.modal(addChildDepartmentPage, { rootDepartment }).closed;
      if (data) void this.initDepartment(this.departmentId);
    });
  }

  setDepartment(department: Department): void {
    // False if the page shows the target of a move instead of the department for which it was
    // opened.
    const isOwn = department.id === this.departmentId;
    void this.dialog.open(async () => {
      const { data } = await this.overlays.modal(setDepartmentPage, { department }).closed;
      // Forgetting the id makes later visits show the root too. If another department was deleted,
      // the root appears only until the page is entered again.
      if (data?.destroy && isOwn) this.departmentId = undefined;
      // Reloads even without a result, because `SetDepartmentPage` also closes without one after
      // saving changes.
      void this.initDepartment(data?.destroy ? undefined : this.departmentId);
    });
  }

  multipleMove(department: Department): void {
    void this.dialog.open(async () => {
      // The modal gets this page's own list object, so pages it loads or refreshes there change
      // the list here as well.
      const { data } = await this.overlays.modal(multipleMovePage, { staffs: this.staffs, department }).closed;
      // `departmentId` stays unchanged, so entering the page again returns to the original
      // department.
      if (data) void this.initDepartment(data.departmentIds[0]);
    });
  }
}
