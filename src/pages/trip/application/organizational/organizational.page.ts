/*
 * Shows one department at a time, with its subdepartments and the first page of its staff, and
 * closes with the colleague chosen. Opening another department and sorting both go through
 * `turnTo`, which stores the wanted load in `loadChoice` and reloads `view`. A retry of `view`
 * therefore repeats the last choice, not the first one.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, Overlays, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { type Staff } from '@models/staff/staff';
import { type StaffOrder, isNewStaff, staffOrders } from '@models/staff/staff-list';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { OrganisationService } from '../organisation.service';
import { DepartmentRowsComponent } from '../organization-show/department-rows.component';
import { organizationalPage } from '../pages';
import { StaffRowComponent } from '../staff-row.component';
import { type DepartmentView, type Member } from './department-view';

/** The user browses the company's departments and chooses a colleague. */
@Component({
  imports: [DepartmentRowsComponent, IonContent, PageStateComponent, StaffRowComponent, TitleBarComponent],
  templateUrl: './organizational.page.html',
})
export class OrganizationalPage implements OnInit {
  private readonly organisation = inject(OrganisationService);
  private readonly overlays = inject(Overlays);
  private readonly modal = inject<ModalRef<Staff>>(ModalRef);
  private readonly dep = pageParams(organizationalPage).dep;
  private readonly turning = new Tap();
  /** Loads the department or the sort order that the user chose last. */
  private loadChoice = () => this.getDepartment(this.dep?.id);

  /**
   * The arrow function reads `loadChoice` anew on each load. Passing the field itself would tie
   * the view to the first department for good.
   */
  protected readonly view = new LoadedRecord(() => this.loadChoice());
  /** The sort order that the button shows. Departments that the user opens later ignore this order. */
  protected selected = staffOrders[0];

  ngOnInit(): void {
    void this.view.reload();
  }

  protected show(id: string): void {
    void this.turnTo(() => this.getDepartment(id));
  }

  /**
   * Opens the parent department, even above the department with which the page opened. Without a parent, closes the
   * page.
   */
  protected backParent(): void {
    const parent = this.view.value?.department.parent;
    if (parent) this.show(parent.id);
    else void this.modal.close();
  }

  protected selectStatus(view: DepartmentView): void {
    const options = staffOrders.map((option) => ({ text: option.text, handler: () => void this.sortBy(view, option) }));
    this.overlays.actionSheet({ buttons: [...options, { text: '取消', role: 'cancel' }] });
  }

  /**
   * Writes the policy onto the listed `staff` object itself, so the opener gets that object and
   * not a copy.
   */
  protected confirm({ staff, policy }: Member): void {
    void this.modal.close(Object.assign(staff, { policy }));
  }

  /**
   * Asks for the staff again in the new order, but keeps the department and its children from
   * `view`. The button's label changes only after success, so it doesn't name an order that failed
   * to load.
   */
  private async sortBy(view: DepartmentView, option: StaffOrder): Promise<void> {
    const isSorted = await this.turnTo(async () => {
      const page = await view.department.getStaffs({ where: {}, order: option.value });
      return { ...view, members: await this.membersOf(page) };
    });
    if (isSorted) this.selected = option;
  }

  /**
   * Resolves to whether the choice was opened, which `sortBy` needs for its label. `loadChoice` is
   * set before the reload because the reload calls it, and it stays set after a failure.
   */
  private turnTo(wanted: () => Promise<DepartmentView>): Promise<boolean> {
    return this.turning.open(async () => {
      this.loadChoice = wanted;
      await this.view.reload();
      // A failed load ends up in `view.error`. Throwing it here lets `turning` see the failure
      // too.
      if (this.view.error) throw this.view.error;
    });
  }

  private async getDepartment(id: string | undefined): Promise<DepartmentView> {
    const place = await this.organisation.departmentAt(id);
    // Both requests need only `place`, so they run side by side. If either fails, the whole
    // department fails to load.
    const [{ department, children }, members] = await Promise.all([
      this.organisation.level(place),
      place.getStaffs().then((page) => this.membersOf(page)),
    ]);
    return { department, children, members };
  }

  /** Colleagues whose travel policy can't be loaded appear too, because an approver needs none. */
  private membersOf(page: readonly (Staff | null)[]): Promise<Member[]> {
    const memberOf = async (staff: Staff): Promise<Member> => {
      const policy = await this.organisation.policyOf(staff).catch(console.error);
      return { staff, policy: policy ?? undefined, newStaff: isNewStaff(staff) };
    };
    // Null entries are dropped before the policies are requested. The requests run in parallel,
    // yet the members keep the order of the page, which sorting relies on.
    return Promise.all(page.filter((staff) => staff !== null).map(memberOf));
  }
}
