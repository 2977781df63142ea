/*
 * Lets the user pick one staff member of a department and closes the modal with that `Staff`
 * object. There are two ways to get there, a tap on a row of the passed list or a choice from the
 * search, and both end in `modal.close`. `ngOnInit` starts loading the list, which turns each
 * passed staff member into a row entry with the help of `DepartmentsService`.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type Staff } from '@models/staff/staff';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type ListOptions } from '@widgets/modal-dialog/list-options';
import { ModalListComponent } from '@widgets/modal-list/modal-list.component';
import { showManagerPage } from '../pages';
import { DepartmentsService } from './departments.service';
import { type StaffEntry } from './staff-entry';
import { StaffRowComponent } from './staff-row.component';

/** Returns the department's new manager. The search also finds staff who aren't in the list. */
@Component({
  imports: [IonButtons, IonContent, ModalListComponent, PageStateComponent, StaffRowComponent, TitleBarComponent],
  template: `
    <ion-header heading="选择部门主管">
      <ion-buttons slot="end">
        <button
          type="button"
          class="cf-icon-button"
          aria-label="搜索"
          modal-list
          dlgPlaceholder=""
          [dlgOptions]="staffSelector"
        >
          <i class="icon-search"></i>
        </button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <section class="cf-card">
        @for (entry of entries.value; track entry.value) {
          <staff-row [entry]="entry" (picked)="modal.close(entry.staff)" />
        }
      </section>
      <page-state [state]="entries.state" emptyText="该部门暂无员工" />
    </ion-content>
  `,
})
export class ShowManagerPage implements OnInit {
  private readonly params = pageParams(showManagerPage);
  private readonly departments = inject(DepartmentsService);
  protected readonly modal = inject<ModalRef<Staff>>(ModalRef);

  /**
   * The lookups run in parallel, and the entries keep the order of `params.staffs`. `entryOf`
   * turns a failed lookup into a fallback entry, because a single rejection would make
   * `Promise.all` reject the whole list.
   */
  protected readonly entries = new LoadedRecord(() =>
    Promise.all(this.params.staffs.map((each) => this.entryOf(each))),
  );
  protected readonly staffSelector: ListOptions<Staff> = {
    query: (keyword) => this.departments.searchIn(this.params.department, keyword),
    done: (staff) => this.modal.close(staff),
  };

  ngOnInit(): void {
    void this.entries.reload();
  }

  /** If the travel policy can't be loaded, the staff member is still shown. */
  private async entryOf(staff: Staff): Promise<StaffEntry> {
    // `console.error` returns undefined, so after a logged failure the `??` below supplies an
    // entry with an empty policy name. Its value is still the staff id, by which the template
    // tracks the rows.
    const entry = await this.departments.entryOf(staff).catch(console.error);
    return entry ?? { staff, travelPolicy: '', value: staff.id };
  }
}
