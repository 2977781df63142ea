/*
 * Lets the user put together the travellers of a trip, from the company's departments or through a
 * search. The page works on its own copy of the given ids. `index` loads the top level once, and
 * `entered` loads whichever department is last in `breadCrumb`, so the path must be set before
 * each such load. `ensure` hands the selection over and also stores it in the session, while
 * `dismiss` returns the ids that were given.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { getSession } from '@api/rpc/client';
import { ModalRef, Overlays, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type Department } from '@models/company/department';
import { type Staff } from '@models/staff/staff';
import { LoadedRecord } from '@shared/loaded-record';
import { confirmed } from '@ui/confirmed';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CfLoadingService } from '@ui/loading/loading-counters';
import { CompanyNamePipe } from '@ui/pipes/names.pipes';
import { SearchListComponent } from '@widgets/search/search-list.component';
import { type SearchOptions } from '@widgets/search/search-options';
import { EditSelectComponent } from '@widgets/staff/edit-select.component';
import { PersonRowComponent } from '@widgets/staff/person-row.component';
import { StaffInDepartmentComponent } from '@widgets/staff/staff-in-department.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { OrganisationService } from '../organisation.service';
import { OrganizationShowComponent } from '../organization-show/organization-show.component';
import { selectTravellerPage } from '../pages';

/**
 * The search gets this limit as an option, and `ensure` checks it again, because the lists on the
 * page change the selection as well. Nine travellers pass, ten don't.
 */
const mostTravellers = { limit: 9, errMsg: '出差人数不得多于9人' };

/** The user chooses who travels. */
@Component({
  imports: [
    CompanyNamePipe,
    EditSelectComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    OrganizationShowComponent,
    PageStateComponent,
    PersonRowComponent,
    SearchListComponent,
    StaffInDepartmentComponent,
    TitleBarComponent,
  ],
  templateUrl: './select-traveller.page.html',
  styleUrl: './select-traveller.page.scss',
})
export class SelectTravellerPage implements OnInit {
  private readonly organisation = inject(OrganisationService);
  private readonly modal = inject<ModalRef<string[]>>(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly loading = inject(CfLoadingService);

  protected readonly params = pageParams(selectTravellerPage);
  /** Staff ids. The lists on the page change this array itself. The search replaces it with a changed copy. */
  protected selectValues = [...this.params.travellersIds];
  protected hasSelected: string[] = [];
  protected currentStaff?: Staff;
  protected isOrganization = false;
  protected overlay?: 'search' | 'chosen';
  /** The path to the open department. Empty if no department is open. */
  protected breadCrumb: Pick<Department, 'id' | 'name'>[] = [];

  protected readonly index = new LoadedRecord(() => this.initiate());
  protected readonly entered = new LoadedRecord(() => this.loadEntered());
  /**
   * `initiate` adds `defaultId` to this object later, once the current user is known.
   */
  protected readonly searchOption: SearchOptions<Staff> = {
    checkbox: true,
    checkboxOption: mostTravellers,
    showAvatar: true,
    query: (keyword) => this.organisation.searchStaff(keyword),
  };

  ngOnInit(): void {
    void this.index.reload();
  }

  protected searchStaff(): void {
    // The copy keeps the selection as it was when the search opened, even if `selectValues`
    // changes afterwards.
    this.hasSelected = [...this.selectValues];
    this.overlay = 'search';
  }

  protected editorTarveller(): void {
    // Closes the list of chosen travellers if it is open. Otherwise opens it, also in place of the
    // search.
    this.overlay = this.overlay === 'chosen' ? undefined : 'chosen';
  }

  /** If the department is already in the path, removes the departments after it. */
  protected async goChildDept(id: string, among: readonly Pick<Department, 'id' | 'name'>[]): Promise<void> {
    // With the path A, B, C, going to B finds index 1, keeps A and adds B again, which gives A, B.
    // Going to D finds nothing, so D is added after C. The name comes from `among`, which must
    // therefore contain the department.
    const at = this.breadCrumb.findIndex((crumb) => crumb.id === id);
    const before = at < 0 ? this.breadCrumb : this.breadCrumb.slice(0, at);
    this.breadCrumb = [...before, ...among.filter((department) => department.id === id)];
    this.loading.start();
    // `loadEntered` reads the end of the path, so this has to come after the new `breadCrumb`.
    await this.entered.restart();
    this.loading.end();
  }

  protected goIndex(): void {
    this.breadCrumb = [];
  }

  protected ensure(): void {
    if (this.selectValues.length > mostTravellers.limit) return this.msgbox.log(mostTravellers.errMsg);
    // The session gets its own copy, so later changes to the selection don't reach it.
    getSession().travellerIds = [...this.selectValues];
    void this.modal.close(this.selectValues);
  }

  protected async dismiss(): Promise<void> {
    // After leaving without saving, the caller still receives a list: the ids it passed in, not
    // the edited ones.
    const given = [...this.params.travellersIds];
    // The order counts: "1,2" and "2,1" are different, so the user is asked to confirm even if the
    // same people are selected.
    const isUnchanged = this.selectValues.join() === given.join();
    if (isUnchanged || (await confirmed(this.overlays, { message: '确认退出此操作吗?' })))
      await this.modal.close(given);
  }

  private async initiate() {
    const { organisation } = this;
    const { feeCollected, type } = this.params;
    // This comes first because the search default and the departments below both need the user.
    // The remaining requests run at the same time, and if one fails, the whole load fails.
    const staff = (this.currentStaff = await organisation.currentStaff());
    this.searchOption.defaultId = staff.id;
    // With a payer, that payer is loaded and the user's own departments stay empty. Without one,
    // it is the other way round.
    const [fee, currentInDepartments, { department: root, children: departments }] = await Promise.all([
      feeCollected && organisation.payer(feeCollected.id, type),
      feeCollected ? [] : staff.getDepartments(),
      organisation.departmentAt().then((place) => organisation.level(place)),
    ]);
    return { fee, currentInDepartments, root, departments };
  }

  private async loadEntered() {
    // The path must not be empty here, since its last entry names the department to load.
    const place = await this.organisation.departmentAt(this.breadCrumb[this.breadCrumb.length - 1].id);
    const { department, children } = await this.organisation.level(place);
    return { nextRootDepartment: department, nextDepartments: children };
  }
}
