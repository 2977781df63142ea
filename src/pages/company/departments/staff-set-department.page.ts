/*
 * Lets the user collect several departments while browsing the department tree, and closes the
 * modal with the list. `TreeWalk` holds the position in the tree, while `addedDepartments` holds
 * the selection, so moving between levels doesn't affect what is selected. A tap in the tree and a
 * tap on a button in the footer both go through `addToDepartments`, which adds or removes.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type Department } from '@models/company/department';
import { TitleBarComponent } from '@ui/title-bar.component';
import { staffSetDepartmentPage } from '../pages';
import { DepartmentTreeComponent } from './department-tree.component';
import { DepartmentsService } from './departments.service';
import { TreeWalk } from './tree-walk';

/** The user selects departments. After 取消, returns those that were selected before. */
@Component({
  imports: [DepartmentTreeComponent, IonContent, IonFooter, TitleBarComponent],
  template: `
    <ion-header heading="选择部门" ownBack backText="取消" (back)="dismiss()" />
    <ion-content>
      <department-tree [walk]="walk" [ticked]="addedDepartments" (picked)="addToDepartments($event)" />
    </ion-content>
    <ion-footer class="cf-actions">
      <div class="main" role="group" aria-label="已选部门">
        @for (department of addedDepartments; track department.id) {
          <button type="button" class="cf-button small secondary" (click)="addToDepartments(department)">
            {{ department.name }} x
          </button>
        }
      </div>
      <button type="button" class="cf-button" (click)="confirm()">确定</button>
    </ion-footer>
  `,
  styles: `
    .main {
      display: flex;
      gap: var(--cf-gap-s);
      overflow-x: auto;
      padding-block: var(--cf-gap-s);
      scrollbar-width: none;

      > * {
        flex: none;
      }
    }
    .cf-actions > .main ~ .cf-button {
      min-width: 5em;
    }
  `,
})
export class StaffSetDepartmentPage implements PageHooks {
  private readonly params = pageParams(staffSetDepartmentPage);
  private readonly modal = inject<ModalRef<Department[]>>(ModalRef);
  private readonly departments = inject(DepartmentsService);

  /** In the order of selection. A copy, so the list of the calling page doesn't change. */
  protected addedDepartments = [...(this.params.addedDepartments ?? [])];
  /**
   * The first level comes from the page's parameters. If `childDepartments` is undefined, the walk
   * loads the children with the second function, which also serves the deeper levels.
   */
  protected readonly walk = new TreeWalk(
    async () => ({ department: this.params.rootDepartment, children: this.params.childDepartments }),
    (department) => this.departments.childrenOf(department),
  );

  pageWillEnter(): void {
    void this.walk.start();
  }

  addToDepartments(department: Department): void {
    // Compares ids, because the same department can be a different object after a level is loaded
    // again. With A and B selected, picking A leaves one other, fewer than two, so A is removed.
    // Picking C leaves two others, so C is added at the end.
    const others = this.addedDepartments.filter(({ id }) => id !== department.id);
    this.addedDepartments = others.length < this.addedDepartments.length ? others : [...others, department];
  }

  confirm(): void {
    void this.modal.close(this.addedDepartments);
  }

  dismiss(): void {
    // Undefined if the caller passed no list, whereas `confirm` returns an array even when nothing
    // is selected.
    void this.modal.close(this.params.addedDepartments?.slice());
  }
}
