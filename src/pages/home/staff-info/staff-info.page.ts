/*
 * Shows the user's profile and lets the user change the avatar, switch company, log out or open
 * the pages for editing contact data and the password. The first entry loads everything through
 * `staffInit()`, and later entries refresh only the staff record through `showRecord()`. Company
 * handling comes from the base class, which this page gives a `reload()` method. Upload and saving
 * errors end in the same alert.
 */
import { Component, inject } from '@angular/core';
import { type AnyPageHandle, PageStack, Tap } from '@app/navigation';
import { CommonOperatorsService } from '@app/services/common-operators.service';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type Company } from '@models/company/company';
import { type TravelPolicy } from '@models/company/travel-policy';
import { Staff } from '@models/staff/staff';
import { EStaffRoleNames } from '@models/staff/staff.enums';
import { reloadOnReturn } from '@ui/polling';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { FileUploadComponent, type UploadResult } from '@widgets/file-upload/file-upload.component';
import { CompanyPage } from '../company-page';
import { editEmailPage, editMobilePage, editPwdPage } from '../pages';

/** The user's profile. Appears only after its data is loaded. */
@Component({
  imports: [AvatarComponent, FileUploadComponent, IonContent, IonFooter, TitleBarComponent],
  templateUrl: './staff-info.page.html',
  styleUrl: './staff-info.page.scss',
})
export class StaffInfoPage extends CompanyPage {
  private readonly stack = inject(PageStack);
  private readonly operators = inject(CommonOperatorsService);

  protected readonly staffRole = EStaffRoleNames;
  /**
   * An arrow function keeps `this` bound when the template passes it to another component as a
   * value.
   */
  protected readonly avatarUploaded = (result: UploadResult) => this.saveAvatar(result);

  staff?: Staff;
  company?: Company | null;
  /** The names of all departments, separated by ",". */
  departmentNames = '';
  departmentsLength = 0;
  firstDepartmentName = '';
  isShowDepartments = false;
  travelpolicy?: TravelPolicy | null;
  protected readonly leaving = new Tap();
  private readonly saving = new Tap({ toast: (message) => this.showFault(message) });

  constructor() {
    super();
    // Nothing awaits this call, so its errors are caught here. The record shown before then stays.
    reloadOnReturn(() => this.showRecord().catch(console.error));
  }

  /** When the user comes back, only the staff record is read again. */
  override async pageCanEnter(): Promise<boolean> {
    // The check of the base class comes first. If it refuses the entry, no profile data is
    // requested.
    if (!(await super.pageCanEnter())) return false;
    await (this.staff ? this.showRecord() : this.staffInit());
    return true;
  }

  /** A reconnect may have replaced the user's record in the cache. */
  private async showRecord(): Promise<void> {
    this.staff = (await Staff.getCurrent()) ?? this.staff;
  }

  async staffInit(): Promise<void> {
    const staff = await Staff.getCurrent();
    if (!staff) return;
    this.staff = staff;
    this.company = staff.company;
    // The three requests run side by side, and the result of `getCompanies()` isn't used here. If
    // one fails, the assignments below don't run.
    const [departmentNames, travelPolicy] = await Promise.all([
      staff.getDepartmentsStr(),
      staff.getTravelPolicy(staff.travelPolicyId),
      this.getCompanies(),
    ]);
    this.departmentNames = departmentNames;
    // "Sales,Finance,Legal" gives a length of 3 and "Sales" as the first name.
    const names = departmentNames.split(',');
    this.departmentsLength = names.length;
    this.firstDepartmentName = names[0];
    this.travelpolicy = travelPolicy;
  }

  /**
   * Unlike in `pageCanEnter()`, a failed load is only logged here and doesn't reach the caller.
   */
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

  /**
   * A truthy `ret` means that the upload failed. `fileId` is unpacked before that check, so it
   * must be an array even then. Only its first id is used.
   */
  private async saveAvatar({ ret, errMsg, fileId: [id] }: UploadResult): Promise<void> {
    // Kept in a constant, so the change and the save use the same record even if `showRecord()`
    // replaces `this.staff` meanwhile.
    const { staff } = this;
    if (ret) return this.showFault(errMsg);
    if (!staff) return;
    await this.saving.run(() => {
      staff.avatar = id;
      return staff.save();
    });
  }

  private showFault(message: string | undefined): void {
    this.overlays.alert({ title: '错误', message, buttons: ['确定'] });
  }

  async logout(): Promise<void> {
    await this.leaving.run(() => this.operators.logout());
  }

  private open(page: AnyPageHandle): void {
    void this.stack.push(page);
  }
}
