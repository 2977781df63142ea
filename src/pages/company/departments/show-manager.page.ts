import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type Staff } from '@models/staff/staff';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type ListOptions } from '@widgets/modal-dialog/list-options';
import { ModalListComponent } from '@widgets/modal-list/modal-list.component';
import { showManagerPage } from '../pages';
import { DepartmentsService } from './departments.service';
import { type StaffEntry } from './staff-entry';
import { StaffRowComponent } from './staff-row.component';

/** Closes with the member of a department who is to lead it. The search reaches those who are not listed. */
@Component({
  imports: [IonButtons, IonContent, ModalListComponent, StaffRowComponent, TitleBarComponent],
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
        @for (entry of entries; track entry.value) {
          <staff-row [entry]="entry" (picked)="modal.close(entry.staff)" />
        }
      </section>
    </ion-content>
  `,
})
export class ShowManagerPage implements OnInit {
  private readonly params = pageParams(showManagerPage);
  private readonly departments = inject(DepartmentsService);
  protected readonly modal = inject<ModalRef<Staff>>(ModalRef);

  protected readonly entries: StaffEntry[] = [];
  protected readonly staffSelector: ListOptions<Staff> = {
    query: (keyword) => this.departments.membersOf(this.params.department, keyword),
    done: (staff) => this.modal.close(staff),
  };

  /** Each row appears as soon as its policy is known. */
  ngOnInit(): void {
    for (const staff of this.params.staffs) {
      this.departments.entryOf(staff).then((entry) => this.entries.push(entry), console.error);
    }
  }
}
