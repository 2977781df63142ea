/*
 * Shows the department tree in a modal and returns the department that the user picks. `TreeWalk`
 * holds the position in the tree, `DepartmentTreeComponent` displays it, and a pick closes the
 * modal with that department. Cancelling closes it without a result, which callers treat as no
 * change.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, type PageHooks } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { type Department } from '@models/company/department';
import { TitleBarComponent } from '@ui/title-bar.component';
import { DepartmentTreeComponent } from './department-tree.component';
import { DepartmentsService } from './departments.service';
import { TreeWalk } from './tree-walk';

/** The user selects the parent of a department. The server checks whether the selected one is possible. */
@Component({
  imports: [DepartmentTreeComponent, IonContent, TitleBarComponent],
  template: `
    <ion-header heading="选择部门" ownBack backText="取消" (back)="modal.close()" />
    <ion-content><department-tree [walk]="walk" (picked)="modal.close($event)" /></ion-content>
  `,
})
export class ParentDepartmentPage implements PageHooks {
  protected readonly modal = inject<ModalRef<Department>>(ModalRef);
  private readonly departments = inject(DepartmentsService);

  /**
   * The first function supplies the starting department, and the second loads the children of a
   * given one.
   */
  protected readonly walk = new TreeWalk(
    async () => ({ department: await this.departments.root() }),
    (department) => this.departments.childrenOf(department),
  );

  pageWillEnter(): void {
    void this.walk.start();
  }
}
