/*
 * Edits a department through a separate form, so the shared department object keeps its values
 * until the user saves. `FormChanges` works out what to store, and `DepartmentsService.change`
 * writes it to the object and the server. The modal closes without a result after saving and with
 * `destroy` after deleting, which tells `DepartmentPage` whether to reload or to show the root.
 */
import { Component, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { ModalRef, Overlays, type PageHooks, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { errorText } from '@shared/error-text';
import { FormChanges } from '@shared/form-changes';
import { confirmed } from '@ui/confirmed';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { parentDepartmentPage, setDepartmentPage, showManagerPage } from '../pages';
import { type DepartmentForm, DepartmentsService } from './departments.service';

/** Renames, moves and deletes a department, and chooses its manager. */
@Component({
  imports: [IonContent, IonFooter, TitleBarComponent],
  templateUrl: './set-department.page.html',
})
export class SetDepartmentPage implements PageHooks {
  protected readonly department = pageParams(setDepartmentPage).department;
  private readonly modal = inject<ModalRef<{ destroy: true }>>(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly departments = inject(DepartmentsService);
  private readonly msgbox = inject(MsgboxService);

  protected readonly isRoot = !this.department.parentId;
  protected readonly form: DepartmentForm = { name: this.department.name };
  /**
   * Must be created after `form` and before any edit, because it takes the starting values from
   * it.
   */
  private readonly changes = new FormChanges(this.form);
  protected readonly saving = new Tap();
  private readonly choosing = new Tap();
  private readonly asking = new Tap();
  /**
   * Here `open` closes without `destroy`, so `DepartmentPage` reloads the department. If the
   * server reports that it no longer exists, that page switches to the root by itself.
   */
  private readonly deleting = new Tap({
    overlay: '删除中',
    outcome: { at: '员工管理', open: () => this.modal.close() },
  });

  pageWillEnter(): void {
    // Not awaited, so the page can appear before the manager is known.
    void this.departments.loadManager(this.department);
  }

  showManager(): void {
    const { department } = this;
    void this.choosing.open(async () => {
      // The members are loaded before the modal opens, and only the first page of them is offered.
      const staffs = await this.departments.membersOf(department);
      const { data } = await this.overlays.modal(showManagerPage, { department, staffs }).closed;
      // Goes into the form only; the department gets its new manager in `saveDepartment`.
      if (data) this.form.manager = data;
    });
  }

  chooseParent(): void {
    void this.choosing.open(async () => {
      const { data } = await this.overlays.modal(parentDepartmentPage, undefined).closed;
      if (data) this.form.parent = data;
    });
  }

  saveDepartment(): void {
    const { form, changes } = this;
    if (!form.name.trim()) return this.warn('部门名称不能为空');
    // The root department has the company's name, which may be longer, so only a changed name is checked.
    if ('name' in changes.in(form) && form.name.length > 10) return this.warn('部门名称不能超过10个字');
    // The chooser offers departments that can't be the parent, so the server's refusal of an
    // argument is explained as a wrong parent. Other errors keep their usual text.
    const failure = (error: unknown) =>
      (error as { code?: number }).code === ERR.INVALID_ARGUMENT.code ? '不能设置该部门为上级部门' : errorText(error);
    void this.saving.run(
      async () => {
        await changes.save(form, (values) => this.departments.change(this.department, values));
        // Reached only after a successful save, so a failure leaves the form open with its values.
        await this.modal.close();
      },
      { failure, warn: true },
    );
  }

  deleteDepartment(): void {
    void this.asking.run(async () => {
      if (!(await confirmed(this.overlays, { title: '删除部门', message: '确定要删除吗？' }))) return;
      // A separate `Tap` from `asking`, so that the "删除中" overlay belongs to the deletion and not
      // to the question before it.
      await this.deleting.run(async () => {
        await this.department.destroy();
        // Must follow `destroy`, because the result makes the caller leave the department.
        await this.modal.close({ destroy: true });
      });
    });
  }

  private warn(message: string): void {
    this.msgbox.log(message, '', 'waring');
  }
}
