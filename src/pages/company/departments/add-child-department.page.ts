/*
 * Lets the user fill in a new department and saves it. The department object exists from the
 * start, and the inputs write straight into it, but nothing reaches the server before
 * `createDepartment`. After saving, the modal closes with that object as its result, which makes
 * `DepartmentPage` reload. Cancelling closes without a result, so no reload follows.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, Overlays, Tap, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type Department } from '@models/company/department';
import { CfLoadingService } from '@ui/loading/loading-counters';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { addChildDepartmentPage, parentDepartmentPage } from '../pages';
import { DepartmentsService } from './departments.service';

/** The new department's parent is `rootDepartment`, unless the user selects another one. */
@Component({
  imports: [IonButton, IonButtons, IonContent, TitleBarComponent],
  template: `
    <ion-header heading="添加子部门" ownBack backText="取消" (back)="modal.close()">
      <ion-buttons slot="end"><ion-button (click)="createDepartment()">完成</ion-button></ion-buttons>
    </ion-header>
    <ion-content>
      <section class="cf-card">
        <label class="cf-field">
          <span>部门名称</span>
          <input #name (input)="department.name = name.value" />
        </label>
        <button type="button" class="cf-field" (click)="chooseParent()">
          <span>上级部门</span>
          <span class="value">{{ department.parent?.name }}</span>
          <i class="icon-drop-right"></i>
        </button>
      </section>
    </ion-content>
  `,
})
export class AddChildDepartmentPage {
  protected readonly modal = inject<ModalRef<Department>>(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly departments = inject(DepartmentsService);
  private readonly msgbox = inject(MsgboxService);
  private readonly choosing = new Tap();
  /**
   * `open` closes the modal with the same result as a normal save, so the caller reloads its list
   * in that case too.
   */
  private readonly saving = new Tap({
    overlay: inject(CfLoadingService),
    outcome: { at: '员工管理', open: () => this.modal.close(this.department) },
  });

  /**
   * Field initializers run in order, so `departments` must stay declared above this line.
   */
  protected readonly department = this.departments.newBelow(pageParams(addChildDepartmentPage).rootDepartment);

  chooseParent(): void {
    void this.choosing.open(async () => {
      const { data } = await this.overlays.modal(parentDepartmentPage, undefined).closed;
      // Closing the chooser without a selection leaves the previous parent in place.
      if (data) this.department.parent = data;
    });
  }

  createDepartment(): void {
    const { department } = this;
    // A name of only spaces counts as missing. The trimming serves this check and doesn't alter
    // the name.
    if (!department.name?.trim()) return this.msgbox.log('请填写部门名称');
    if (!department.parent) return this.msgbox.log('请选择父级部门');
    void this.saving.run(async () => {
      // If saving fails, the next line isn't reached, so this callback doesn't close the modal.
      await this.departments.create(department);
      await this.modal.close(department);
    });
  }
}
