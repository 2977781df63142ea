import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { EAccountOwnerType, ESex, type Values } from '@api/model';
import { API } from '@api/rpc/client';
import { type Member } from '@app/services/current-member';
import { type Company } from '@models/company/company';
import { type Department } from '@models/company/department';
import { type TravelPolicy } from '@models/company/travel-policy';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { isUnanswered } from '@shared/error-text';
import { FormChanges } from '@shared/form-changes';
import { GivenUp } from '@shared/work';
import { type StaffForm } from './staff-form';

export interface StaffDetails {
  staff: Staff;
  travelPolicy?: TravelPolicy | null;
  departments: Department[];
}

interface Changed {
  staff: Staff;
  changes: FormChanges<StaffForm>;
}

export interface Edited extends Changed {
  /** The form before the user edits it. */
  form: StaffForm;
  /**
   * The staff member's data before the form is saved. The server tells the staff member what has changed since then.
   */
  oldStaffValue?: Values;
}

/** The travel policies of a company, and the defaults for new staff. */
export interface Defaults {
  policies: TravelPolicy[];
  department?: Department | null;
  policy?: TravelPolicy | null;
}

/** The server's code for a change that an administrator has made in the form. */
const byAdministrator = 2;

@Injectable({ providedIn: 'root' })
export class StaffAdminService {
  private readonly models = inject(ModelsService);

  async get(staffId: string): Promise<Staff> {
    const staff = await this.models.staff.get(staffId);
    if (!staff) throw ERR.DATA_NOT_EXIST();
    return staff;
  }

  async details(staffId: string): Promise<StaffDetails> {
    const staff = await this.get(staffId);
    const [travelPolicy, departments] = await Promise.all([staff.getTravelPolicy(), staff.getDepartments()]);
    return { staff, travelPolicy, departments };
  }

  /**
   * Loads the staff record again. Updates the cached record instead of replacing it, because departments and other
   * records refer to it.
   */
  async freshDetails(staffId: string): Promise<StaffDetails> {
    const known = this.models.staff.getCached(staffId);
    if (known instanceof Staff) await known.reload();
    return this.details(staffId);
  }

  inviteAgain({ accountId }: Staff): Promise<unknown> {
    return API.module('auth').reSendActiveSms({ accountId });
  }

  async defaults(company: Company): Promise<Defaults> {
    const [policies, department, policy] = await Promise.all([
      company.getTravelPolicies(),
      company.getDefaultDepartment(),
      company.getDefaultTravelPolicy(),
    ]);
    return { policies, department, policy };
  }

  async edit(staffId: string): Promise<Edited> {
    const { staff, travelPolicy: policy, departments } = await this.details(staffId);
    const { name, mobile, email, sex, roleId } = staff;
    const form: StaffForm = {
      name,
      mobile: mobile ?? '',
      email: email ?? '',
      sex: sex || ESex.UNIDENTIFIED,
      roleId,
      policy,
      departments,
    };
    return { staff, form, changes: new FormChanges(form) };
  }

  /** Invites the person, unless they are already in the company (`isInCompany`). */
  invite({ staff, company }: Member, { name, mobile, email }: StaffForm): ReturnType<Company['addStaffManual']> {
    return company.addStaffManual({ inviterStaffId: staff.id, targetStaffName: name, mobile, email });
  }

  /** Adds a staff member, still without a department. */
  async add(company: Company, form: StaffForm, accountId?: string): Promise<Staff> {
    const { policy, departments: _, ...values } = form;
    const staff = Staff.create({
      ...values,
      travelPolicyId: policy?.id,
      accountId: accountId || null,
      isNeedChangePwd: true,
    });
    staff.company = company;
    try {
      return await staff.save();
    } catch (error) {
      if (error instanceof GivenUp || !isUnanswered(error)) throw error;
      // The connection broke before the answer, so the server may have added the staff member.
      const [added] = await company.getStaffs({ where: { mobile: form.mobile } }).catch(() => []);
      if (!added) throw error;
      return added;
    }
  }

  /** If the connection breaks, tries again unless the staff member is already in all these departments. */
  async join(staff: Staff, departments: Department[]): Promise<void> {
    try {
      await staff.addDepartment(departments);
    } catch (error) {
      if (!isUnanswered(error)) throw error;
      const joined = (await staff.getDepartments()).map(({ id }) => id);
      if (!departments.every(({ id }) => joined.includes(id))) await staff.addDepartment(departments);
    }
  }

  /** At most one other account may already use the new mobile number. */
  async checkMobile({ staff: { accountId }, form: kept }: Edited, mobile: string): Promise<void> {
    if (mobile === kept.mobile) return;
    const others = await this.models.account.find({
      where: { mobile, type: EAccountOwnerType.STAFF, id: { $ne: accountId } },
    });
    if (others.length > 1) throw ERR.MOBILE_HAS_REGISTRY();
  }

  async update(edited: Edited, form: StaffForm): Promise<void> {
    const { staff, changes } = edited;
    // Read the old values only now. The notification below then leaves out changes that other people made while the
    // form was open.
    const before = (edited.oldStaffValue ??= await this.valuesOf(staff));
    await changes.save({ departments: form.departments }, async ({ departments }) => {
      if (departments) await staff.updateStaffDepartment(departments);
    });
    await this.change(edited, form);
    await staff.notifyUpdateStaff(before, byAdministrator);
  }

  /** Saves everything except the departments. */
  async change({ staff, changes }: Changed, { departments: _, ...form }: StaffForm): Promise<void> {
    await changes.save(form, ({ policy, ...values }) =>
      Object.assign(staff, values, policy && { travelPolicyId: policy.id }).save(),
    );
  }

  private async valuesOf(staff: Staff): Promise<Values> {
    const departmentNames = await staff.getDepartmentsStr();
    const fields = Staff.$getAllFieldNames().map((name) => [name, staff[name as keyof Staff]]);
    return { ...Object.fromEntries(fields), departmentNames };
  }
}
