import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ERR } from '@api/errors';
import { ESex } from '@api/model';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { type Member, currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { randomAvatarColor } from '@models/staff/avatar-colors';
import { type Staff } from '@models/staff/staff';
import { EStaffRole, EStaffRoleNames } from '@models/staff/staff.enums';
import { errorText } from '@shared/error-text';
import { FormChanges } from '@shared/form-changes';
import { Work, runToEnd } from '@shared/work';
import { confirmed } from '@ui/confirmed';
import { CfLoadingService } from '@ui/loading/loading-counters';
import { TitleBarComponent } from '@ui/title-bar.component';
import { NewRadioComponent } from '@widgets/choice/new-radio.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { DepartmentsService } from '../departments/departments.service';
import { isKeptInApp } from '../dingtalk-link';
import { departmentPage, newStaffPage, staffDetailPage, staffSetDepartmentPage } from '../pages';
import { type Defaults, type Edited, StaffAdminService } from './staff-admin.service';
import { type StaffForm, problemWith, emptyForm, tidied } from './staff-form';

const { OWNER, ADMIN, COMMON } = EStaffRole;

/** The form that adds or edits a staff member. */
@Component({
  imports: [FormsModule, IonContent, IonFooter, NewRadioComponent, TitleBarComponent],
  templateUrl: './new-staff.page.html',
  styles: `
    [role='radiogroup'] > .value {
      gap: var(--cf-gap);
    }
    input[readonly] {
      color: var(--cf-text-soft);
    }
    /* As wide as the button's long text. */
    .cf-actions > .secondary {
      flex: none;
    }
  `,
})
export class NewStaffPage extends PageBase {
  protected readonly staffId = pageParams(newStaffPage)?.staffId;
  private readonly stack = inject(PageStack);
  private readonly staffs = inject(StaffAdminService);
  private readonly departments = inject(DepartmentsService);
  private readonly msgbox = inject(MsgboxService);
  private readonly tap = new Tap();
  /** Busy from the tap until the staff member is saved, including the confirmation dialog. */
  protected readonly saving = new Tap();
  private readonly storing = new Tap({
    overlay: inject(CfLoadingService),
    outcome: { at: '员工管理', open: () => this.stack.popTo(this.staffId ? staffDetailPage : departmentPage) },
  });

  protected readonly roleNames = EStaffRoleNames;
  protected readonly sexes = [
    { name: '男', value: ESex.MALE },
    { name: '女', value: ESex.FEMALE },
  ];
  protected form = emptyForm();

  private current?: Member;
  private defaults: Defaults = { policies: [] };
  private edited?: Edited;
  /** Whether the page stays open after saving, for the next person. */
  private staysOpen = false;
  /** A staff member whom the server has added, but not yet to a department. */
  private added?: { staff: Staff; changes: FormChanges<StaffForm> };
  /** A person whom the server has invited, but not added yet. Another save then sends no second invitation. */
  private invited?: { as: string; accountId?: string };

  /** Only staff members themselves can change their mobile number and email. */
  protected get isReadOnly(): boolean {
    return !!this.staffId && this.staffId !== this.current?.staff.id;
  }

  /** If false, staff names come from DingTalk and are read-only. */
  protected get isApp(): boolean {
    return !this.current || isKeptInApp(this.current.company);
  }

  protected get departmentNames(): string {
    return this.form.departments.map(({ name }) => name).join('、');
  }

  /** If the staff member can't be loaded, the page doesn't open. */
  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    // When the user comes back from another tab, the form must stay as it is.
    if (!this.current) await this.initPage();
    return true;
  }

  private async initPage(): Promise<void> {
    this.current = await currentMember();
    const edited = this.staffId ? this.staffs.edit(this.staffId) : undefined;
    // If both requests fail, this avoids an unhandled rejection of `edited`.
    edited?.catch(() => {});
    const { department, policy } = (this.defaults = await this.staffs.defaults(this.current.company));
    this.form = {
      ...emptyForm(),
      policy,
      departments: department ? [department] : [],
      avatarColor: randomAvatarColor(),
    };
    this.edited = await edited;
    if (this.edited) this.form = { ...this.edited.form };
  }

  chooseRole(): void {
    const viewer = this.current?.staff;
    if (viewer?.roleId !== OWNER) return this.msgbox.log('你不是创建者，无法修改角色');
    if (viewer.id === this.staffId) return this.msgbox.log('创建者无法修改自身角色');
    this.offer(
      '请选择角色',
      [COMMON, ADMIN].map((roleId) => [EStaffRoleNames[roleId], { roleId }]),
    );
  }

  choosePolicy(): void {
    this.offer(
      '请选择差旅标准',
      this.defaults.policies.map((policy) => [policy.name, { policy }]),
    );
  }

  private offer(title: string, choices: [text: string, Partial<StaffForm>][]): void {
    const buttons = choices.map(([text, choice]) => ({ text, handler: () => void Object.assign(this.form, choice) }));
    this.overlays.actionSheet({ title, buttons: [...buttons, { text: '取消', role: 'cancel' }] });
  }

  setDepartment(): void {
    void this.tap.open(async () => {
      const choice = await this.departments.choice(this.form.departments);
      const { data } = await this.overlays.modal(staffSetDepartmentPage, choice).closed;
      if (data) this.form.departments = data.length ? data : [choice.rootDepartment];
    });
  }

  saveStaff(): void {
    void this.saving.run(() => this.staffSave());
  }

  addAnother(): void {
    this.staysOpen = true;
    this.saveStaff();
  }

  private async staffSave(): Promise<void> {
    const form = tidied(this.form);
    const complaint = problemWith(form, this.edited?.form);
    if (complaint) return this.msgbox.log(complaint);
    if (this.staffId) return this.update(form);
    const current = this.current ?? (await currentMember());
    const failure = (error: unknown) => (error as { msg?: string }).msg || '添加失败';
    await this.storing.run(
      async () => {
        if (!(await this.create(current, form))) return false;
        this.msgbox.log('保存成功');
        if (this.staysOpen) void this.clearInfo();
        else await this.stack.pop();
        return true;
      },
      { failure },
    );
  }

  /** Returns false if the person is already in the company. */
  private async create(current: Member, form: StaffForm): Promise<boolean> {
    const { department } = this.defaults;
    if (!form.departments.length && department) form.departments = [department];
    if (current.staff.roleId === ADMIN) form.roleId = COMMON;

    if (this.added?.staff.mobile === form.mobile) {
      await this.staffs.change(this.added, form);
    } else {
      const as = `${form.mobile} ${form.email}`;
      if (this.invited?.as !== as) {
        const { isInCompany, accountId, sendMsg } = await this.staffs.invite(current, form);
        if (isInCompany) {
          this.msgbox.log('该员工已加入本企业！');
          return false;
        }
        // After a timeout, this message would look as if the person was added.
        if (accountId && sendMsg && !Work.current?.isOver) this.msgbox.log('邀请短信发送成功');
        this.invited = { as, accountId };
      }
      const staff = await this.staffs.add(current.company, form, this.invited.accountId);
      this.added = { staff, changes: new FormChanges(form) };
    }
    const { staff } = this.added;
    // Add the departments even if the user stops waiting, because nobody can find staff without a department.
    await runToEnd(() => this.staffs.join(staff, form.departments));
    this.added = this.invited = undefined;
    return true;
  }

  private async update(form: StaffForm): Promise<void> {
    const { edited } = this;
    if (!edited) throw ERR.DATA_NOT_EXIST();
    await this.staffs.checkMobile(edited, form.mobile);
    if (!form.departments.length) return this.msgbox.log('部门不能为空');

    const preRole = edited.form.roleId;
    const isDemoted = this.current?.staff.roleId === OWNER && preRole === ADMIN && form.roleId === COMMON;
    if (isDemoted && !(await confirmed(this.overlays, { title: '提示', message: '确认要取消TA的管理员身份吗?' })))
      return;

    const failure = (error: unknown) => {
      // -1 means that the server doesn't allow the new role.
      if ((error as { code?: number }).code === -1) this.form.roleId = preRole;
      return errorText(error);
    };
    await this.storing.run(
      async () => {
        await this.staffs.update(edited, form);
        this.msgbox.log('保存成功');
        await this.stack.pop();
      },
      { failure },
    );
  }

  private async clearInfo(): Promise<void> {
    const form = (this.form = { ...emptyForm(), policy: this.defaults.policy });
    const root = await this.departments.root().catch(console.error);
    if (root && !form.departments.length) form.departments = [root];
  }
}
