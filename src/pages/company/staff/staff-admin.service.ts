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

/** A member with what the form has changed of them. */
interface Changed {
  staff: Staff;
  changes: FormChanges<StaffForm>;
}

/** A member who is being edited. */
export interface Edited extends Changed {
  /** The form as it started. */
  form: StaffForm;
  /** Known from the first save on: what the server compares with when it tells the member of the change. */
  oldStaffValue?: Values;
}

/** What a company offers to choose from, and what new members get. */
export interface Defaults {
  policies: TravelPolicy[];
  department?: Department | null;
  policy?: TravelPolicy | null;
}

/** The server's number for a change that an administrator made on the form. */
const byAdministrator = 2;

/** Reads, adds and changes the staff of the company. */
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

  /** `details` as they are on the server now. The record stays the one that departments and others refer to. */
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

  /** Looks the person up, which may send them an invitation. */
  invite({ staff, company }: Member, { name, mobile, email }: StaffForm): ReturnType<Company['addStaffManual']> {
    return company.addStaffManual({ inviterStaffId: staff.id, targetStaffName: name, mobile, email });
  }

  /** A new colleague, who is in no department yet. */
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
      // The connection ended before the answer came, and the colleague may have been added all the same.
      const [added] = await company.getStaffs({ where: { mobile: form.mobile } }).catch(() => []);
      if (!added) throw error;
      return added;
    }
  }

  /** Where the connection has ended, the next one tells whether it was done. */
  async join(staff: Staff, departments: Department[]): Promise<void> {
    try {
      await staff.addDepartment(departments);
    } catch (error) {
      if (!isUnanswered(error)) throw error;
      const joined = (await staff.getDepartments()).map(({ id }) => id);
      if (!departments.every(({ id }) => joined.includes(id))) await staff.addDepartment(departments);
    }
  }

  /** Refuses a new number that several other accounts have. */
  async checkMobile({ staff: { accountId }, form: kept }: Edited, mobile: string): Promise<void> {
    if (mobile === kept.mobile) return;
    const others = await this.models.account.find({
      where: { mobile, type: EAccountOwnerType.STAFF, id: { $ne: accountId } },
    });
    if (others.length > 1) throw ERR.MOBILE_HAS_REGISTRY();
  }

  async update(edited: Edited, form: StaffForm): Promise<void> {
    const { staff, changes } = edited;
    // What others have changed since the form was opened, they have told.
    const before = (edited.oldStaffValue ??= await this.valuesOf(staff));
    await changes.save({ departments: form.departments }, async ({ departments }) => {
      if (departments) await staff.updateStaffDepartment(departments);
    });
    await this.change(edited, form);
    await staff.notifyUpdateStaff(before, byAdministrator);
  }

  /** All but the departments. */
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
