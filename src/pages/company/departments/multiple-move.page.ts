/*
 * Lets the user tick staff of one department and choose the departments to move them to. It works
 * on the list object of `DepartmentPage` instead of loading its own. After a successful move, the
 * modal closes with the `StaffMove`, from which the caller takes the department to show next. If
 * the move doesn't complete, the modal stays usable and the selection is matched against a
 * refreshed list.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, Overlays, Tap, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AllCheckedComponent } from '@widgets/choice/all-checked.component';
import { SingleCheckComponent } from '@widgets/choice/single-check.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { multipleMovePage, staffSetDepartmentPage } from '../pages';
import { DepartmentsService, type StaffMove } from './departments.service';

/** Moves staff of a department to other departments. */
@Component({
  imports: [
    AllCheckedComponent,
    IonButton,
    IonButtons,
    IonContent,
    ListEndComponent,
    PageStateComponent,
    SingleCheckComponent,
    TitleBarComponent,
  ],
  template: `
    <ion-header heading="批量移动" ownBack backText="取消" (back)="modal.close()">
      <ion-buttons slot="end">
        @if (staffs.items.length) {
          <ion-button (click)="moveToDepartments()">移动到</ion-button>
        }
      </ion-buttons>
    </ion-header>
    <ion-content>
      @if (staffs.items.length) {
        <section class="cf-card">
          <all-checked [checkedOption]="staffs.items" [checkValues]="staffIds" (selected)="staffIds = $event" />
          @for (entry of staffs.items; track entry.value) {
            <single-check [singleOption]="entry" [values]="staffIds" (selected)="staffIds = $event" />
          }
        </section>
      }
      <page-state
        [state]="staffs.state"
        [error]="staffs.error"
        emptyText="该部门没有可以移动的员工"
        (retry)="staffs.retry()"
      />
      @if (staffs.items.length && (staffs.hasMore || staffs.error)) {
        <list-end [list]="staffs" />
      }
    </ion-content>
  `,
})
export class MultipleMovePage {
  private readonly params = pageParams(multipleMovePage);
  /** The staff list of `DepartmentPage`, which may still be loading. */
  protected readonly staffs = this.params.staffs;
  protected readonly modal = inject<ModalRef<StaffMove>>(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly departments = inject(DepartmentsService);
  private readonly msgbox = inject(MsgboxService);
  private readonly choosing = new Tap();
  private readonly moving = new Tap();

  /**
   * The ids of the ticked staff, shared by the "select all" box and the single checkboxes, which
   * both replace the array.
   */
  protected staffIds: string[] = [];

  moveToDepartments(): void {
    // Keeps the selection as it was at the tap, so the ids that are checked here are the ones that
    // are moved.
    const { staffIds } = this;
    if (!staffIds.length) return this.warn('请选择要移动的员工');
    // Checked before the chooser opens, so the user doesn't pick departments for a move that can't
    // be made.
    if (staffIds.includes(this.params.department.managerId ?? '')) return this.warn('部门主管不能被移动到其他部门');
    void this.choosing.open(async () => {
      const { data } = await this.overlays.modal(staffSetDepartmentPage, await this.departments.choice([])).closed;
      // No result means that the chooser was cancelled, which ends quietly. An empty array means
      // that it was confirmed with nothing selected, which needs a message.
      if (!data) return;
      if (!data.length) return this.warn('目标部门不能为空');
      // Sorting gives the ids a fixed order whatever order they were ticked in: picking `d7` and
      // then `d2` gives `d2`, `d7`, and `DepartmentPage` then shows `d2`. `map` has made a new
      // array, so `data` keeps its order.
      const move = { staffIds, departmentIds: data.map(({ id }) => id).sort() };
      const isDone = await this.moving.run(async () => {
        await this.departments.move(this.params.department, move);
        await this.modal.close(move);
      });
      if (!isDone) await this.lookAgain();
    });
  }

  /** Deselects staff who are no longer in the department. */
  private async lookAgain(): Promise<void> {
    // Must finish first, because the ids still present are read from the refreshed items.
    await this.staffs.refresh();
    const present = this.staffs.items.map(({ value }) => value);
    // If `a`, `b` and `c` were ticked and the list now holds only `a` and `c`, `b` is dropped.
    // Staff beyond the loaded items are deselected too.
    this.staffIds = this.staffIds.filter((id) => present.includes(id));
  }

  private warn(message: string): void {
    this.msgbox.log(message, '', 'waring');
  }
}
