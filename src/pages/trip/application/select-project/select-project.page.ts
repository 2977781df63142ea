/*
 * Offers the payers of a trip in two ways: as grouped lists of the user's departments and
 * projects, and through a search. One load supplies both, since it fills the two arrays and
 * returns the options of the search. Either way, the choice ends in `select`, which closes the
 * modal with the payer and its type.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { Department } from '@models/company/department';
import { type Project } from '@models/trip/project';
import { EFeeCollectedType } from '@models/trip/trip.enums';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type ListOptions } from '@widgets/modal-dialog/list-options';
import { ModalListComponent } from '@widgets/modal-list/modal-list.component';
import { OrganisationService } from '../organisation.service';
import { type PayerResult, selectProjectPage } from '../pages';

type Payer = Department | Project;

/** The user chooses the department or project that pays for a trip. */
@Component({
  imports: [IonButtons, IonContent, ModalListComponent, PageStateComponent, TitleBarComponent],
  templateUrl: './select-project.page.html',
})
export class SelectProjectPage implements PageHooks {
  protected readonly selected = pageParams(selectProjectPage).selected;
  protected readonly modal = inject<ModalRef<PayerResult>>(ModalRef);
  protected departments: Department[] = [];
  protected projects: Project[] = [];
  /** The options of the search component. Loading them also fills `departments` and `projects`. */
  protected readonly projectSelector = new LoadedRecord(() => this.initProject());
  private readonly organisation = inject(OrganisationService);

  pageWillEnter(): void {
    void this.projectSelector.reload();
  }

  /**
   * A group without payers is left out together with its heading. With two departments and no
   * projects, only 部门 remains.
   */
  protected get groups(): { heading: string; payers: Payer[] }[] {
    const { departments, projects } = this;
    const groups = [
      { heading: '部门', payers: departments },
      { heading: '项目', payers: projects },
    ];
    return groups.filter(({ payers }) => payers.length);
  }

  protected select(value: Payer): void {
    // The class of the object decides the type, so a department must be a real `Department`
    // instance. A plain copy of one would be reported as a project.
    const type = value instanceof Department ? EFeeCollectedType.DEPARTMENT : EFeeCollectedType.PROJECT;
    void this.modal.close({ type, value });
  }

  /**
   * If the staff or the projects can't be loaded, both arrays keep their earlier content. If only
   * the departments fail, `finally` still sets the projects but passes the error on, so the load
   * as a whole fails.
   */
  private async initProject(): Promise<ListOptions<Payer>> {
    const staff = await this.organisation.currentStaff();
    const projects = await staff.getInUseProjects();
    // The projects wait for the departments, so no row moves just before a tap. If the departments can't be loaded, the
    // projects still appear.
    this.departments = await staff.getDepartments().finally(() => (this.projects = projects));
    return {
      label: '搜索费用归属',
      // Projects are queried again for each keyword, while departments are filtered from the
      // loaded array. An empty keyword sets no condition and is part of every name, so it returns
      // everything, projects first.
      query: async (keyword) => [
        ...(await staff.getInUseProjects({ where: keyword ? { name: { $like: `%${keyword}%` } } : {} })),
        ...this.departments.filter(({ name }) => name.includes(keyword)),
      ],
      done: (payer) => this.select(payer),
    };
  }
}
