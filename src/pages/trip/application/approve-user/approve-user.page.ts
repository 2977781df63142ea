import { Component, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type Department } from '@models/company/department';
import { type Staff } from '@models/staff/staff';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type ListOptions } from '@widgets/modal-dialog/list-options';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { ModalListComponent } from '@widgets/modal-list/modal-list.component';
import { OrganisationService } from '../organisation.service';
import { approveUserPage, organizationalPage } from '../pages';
import { StaffRowComponent } from '../staff-row.component';
import { usualApprovers } from './usual-approvers';

/** Who decides on a trip: one of the usual approvers, a head of the user's departments, or any colleague. */
@Component({
  imports: [IonButtons, IonContent, ModalListComponent, StaffRowComponent, TitleBarComponent],
  templateUrl: './approve-user.page.html',
  styles: '.cf-icon-button { color: var(--cf-action-text) }',
})
export class ApproveUserPage implements PageHooks {
  private readonly organisation = inject(OrganisationService);
  private readonly dialogs = inject(ModalDlgService);
  private readonly modal = inject<ModalRef<Staff>>(ModalRef);

  /** The form may hold a stored copy of the record, which has the same fields. */
  protected selectedStaff = pageParams(approveUserPage).user as Staff | undefined;
  protected auditStaffList: Staff[] = [];
  protected departments: Department[] = [];
  protected readonly staffSelector: ListOptions<Staff> = {
    query: (keyword) => this.organisation.searchStaff(keyword),
    done: (staff) => this.confirm(staff),
  };

  async pageCanEnter(): Promise<boolean> {
    const staff = await this.organisation.currentStaff();
    const used = await staff.getUsuallyApprove();
    this.departments = await staff.getDepartments();
    this.fillIn(usualApprovers(used, this.selectedStaff?.id));
    return true;
  }

  protected async showOrganization(dep?: Department): Promise<void> {
    const staff = await this.dialogs.createDialog({ page: organizationalPage, scope: { dep } });
    if (staff) this.confirm((this.selectedStaff = staff));
  }

  protected confirm(staff: Staff): void {
    void this.modal.close(staff);
  }

  /** The page does not wait for these. Only records from their stores know their `manager`. */
  private fillIn(usualIds: string[]): void {
    const { staff, department } = ModelRegistry;
    const usual: Staff[] = (this.auditStaffList = []);
    for (const id of usualIds) void staff.get(id).then((found) => found && usual.push(found));
    void staff.get(this.selectedStaff?.id).then((found) => (this.selectedStaff = found ?? this.selectedStaff));
    this.departments.forEach(
      ({ id }, at, all) => void department.get(id).then((found) => (all[at] = found ?? all[at])),
    );
  }
}
