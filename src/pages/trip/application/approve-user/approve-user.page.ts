import { Component, type OnInit, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { ModalRef, pageParams } from '@app/navigation';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type Department } from '@models/company/department';
import { type Staff } from '@models/staff/staff';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type ListOptions } from '@widgets/modal-dialog/list-options';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { ModalListComponent } from '@widgets/modal-list/modal-list.component';
import { OrganisationService } from '../organisation.service';
import { approveUserPage, organizationalPage } from '../pages';
import { StaffRowComponent } from '../staff-row.component';
import { usualApprovers } from './usual-approvers';

/** The user chooses who approves the trip. */
@Component({
  imports: [IonButtons, IonContent, ModalListComponent, PageStateComponent, StaffRowComponent, TitleBarComponent],
  templateUrl: './approve-user.page.html',
})
export class ApproveUserPage implements OnInit {
  private readonly organisation = inject(OrganisationService);
  private readonly dialogs = inject(ModalDlgService);
  private readonly modal = inject<ModalRef<Staff>>(ModalRef);

  /** A `Staff` object or a stored copy of its fields. */
  protected selectedStaff = pageParams(approveUserPage).user as Staff | undefined;
  /** The usual approvers and the user's departments. Without them, the user can still search the company. */
  protected readonly nearest = new LoadedRecord(() => this.findNearest());
  protected readonly staffSelector: ListOptions<Staff> = {
    query: (keyword) => this.organisation.searchStaff(keyword),
    done: (staff) => this.confirm(staff),
  };

  ngOnInit(): void {
    void this.nearest.reload();
  }

  protected async showOrganization(dep?: Department): Promise<void> {
    const staff = await this.dialogs.createDialog({ page: organizationalPage, scope: { dep } });
    if (staff) this.confirm((this.selectedStaff = staff));
  }

  protected confirm(staff: Staff): void {
    void this.modal.close(staff);
  }

  /**
   * Loads people and departments with `ModelRegistry`, which also loads their `manager`. Omits people who can't be
   * loaded.
   */
  private async findNearest(): Promise<{ usual: Staff[]; departments: Department[] }> {
    const staff = await this.organisation.currentStaff();
    const [used, own] = await Promise.all([staff.getUsuallyApprove(), staff.getDepartments()]);
    const fromStore = <T extends { id: string }>(
      store: { get(id?: string): Promise<T | null | undefined> },
      id?: string,
    ) => store.get(id).catch(console.error);
    const chosenId = this.selectedStaff?.id;
    const [chosen, usual, departments] = await Promise.all([
      fromStore(ModelRegistry.staff, chosenId),
      Promise.all(usualApprovers(used, chosenId).map((id) => fromStore(ModelRegistry.staff, id))),
      Promise.all(own.map(async (each) => (await fromStore(ModelRegistry.department, each.id)) ?? each)),
    ]);
    if (chosen && this.selectedStaff?.id === chosenId) this.selectedStaff = chosen.deletedAt ? undefined : chosen;
    return { usual: usual.flatMap((each) => (each && !each.deletedAt ? each : [])), departments };
  }
}
