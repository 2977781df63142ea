import { Component, inject } from '@angular/core';
import { type AnyPageHandle, PageStack } from '@app/navigation';
import { editEmailPage, editMobilePage, editPwdPage } from '@app/pages';
import { CommonOperatorsService } from '@app/services/common-operators.service';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type Company } from '@models/company/company';
import { type TravelPolicy } from '@models/company/travel-policy';
import { Staff } from '@models/staff/staff';
import { EStaffRoleNames } from '@models/staff/staff.enums';
import { errorText } from '@shared/error-text';
import { TitleBarComponent } from '@shared/ui/title-bar.component';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { CompanyPage } from '../company-page';

/** Who the user is, in which company, and the ways to change that. It appears with all it shows, or not at all. */
@Component({
  imports: [AvatarComponent, IonContent, IonFooter, TitleBarComponent],
  templateUrl: './staff-info.page.html',
  styleUrl: './staff-info.page.scss',
})
export class StaffInfoPage extends CompanyPage {
  private readonly stack = inject(PageStack);
  private readonly operators = inject(CommonOperatorsService);

  protected readonly staffRole = EStaffRoleNames;

  staff?: Staff;
  company?: Company | null;
  /** All departments, joined with ",". */
  departmentNames = '';
  departmentsLength = 0;
  firstDepartmentName = '';
  isShowDepartments = false;
  travelpolicy?: TravelPolicy | null;
  protected isLeaving = false;

  /** Loads only once: a return from the pages above finds the same staff record, which is kept current. */
  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    if (!this.staff) await this.staffInit();
    return true;
  }

  async staffInit(): Promise<void> {
    const staff = await Staff.getCurrent();
    if (!staff) return;
    this.staff = staff;
    this.company = staff.company;
    await this.getCompanies();
    this.departmentNames = await staff.getDepartmentsStr();
    const names = this.departmentNames.split(',');
    this.departmentsLength = names.length;
    this.firstDepartmentName = names[0];
    this.travelpolicy = await staff.getTravelPolicy(staff.travelPolicyId);
  }

  protected async reload(): Promise<void> {
    await this.staffInit().catch((error) => console.error(error));
  }

  editMobile(): void {
    this.open(editMobilePage);
  }

  editEmail(): void {
    this.open(editEmailPage);
  }

  editPwd(): void {
    this.open(editPwdPage);
  }

  showDepartments(): void {
    this.isShowDepartments = !this.isShowDepartments;
  }

  switchClick(): void {
    this.chooseCompany('切换企业');
  }

  async logout(): Promise<void> {
    this.isLeaving = true;
    try {
      await this.operators.logout();
    } catch (error) {
      this.msgbox.log(errorText(error));
    }
    this.isLeaving = false;
  }

  private open(page: AnyPageHandle): void {
    void this.stack.push(page);
  }
}
