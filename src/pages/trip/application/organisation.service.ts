import { Injectable } from '@angular/core';
import { ERR } from '@api/errors';
import { ModelRegistry, type Pager } from '@api/model';
import { API } from '@api/rpc/client';
import { currentMember } from '@app/services/current-member';
import { type Department } from '@models/company/department';
import { type ReasonTemplate } from '@models/company/reason-template';
import { type TravelPolicy } from '@models/company/travel-policy';
import { type Staff } from '@models/staff/staff';
import { type Project } from '@models/trip/project';
import { EFeeCollectedType } from '@models/trip/trip.enums';

/** The department in which some servers list former staff. */
const formerStaff = 'leave_staff_department';

/** The people, departments and projects of the user's company. */
@Injectable({ providedIn: 'root' })
export class OrganisationService {
  async currentStaff(): Promise<Staff> {
    return (await currentMember()).staff;
  }

  /** Returns only the first page of the colleagues found. */
  async searchStaff(keyword: string): Promise<Pager<Staff>> {
    const { company } = await currentMember();
    const holds = { $ilike: `%${keyword}%` };
    return company.getStaffs({ where: { $or: [{ name: holds }, { pinyin: holds }, { letter: holds }] } });
  }

  async departmentAt(id?: string): Promise<Department> {
    return (await currentMember()).company.departmentAt(id);
  }

  /** Loads a department with its head, its parent and the departments directly below. */
  async level(place: Department): Promise<{ department: Department; children: Department[] }> {
    const [department, children] = await Promise.all([
      ModelRegistry.department.get(place.id),
      place.getChildDeptStaffNum(),
    ]);
    if (!department) throw ERR.DATA_NOT_EXIST();
    return { department, children: children.filter(({ id }) => id !== formerStaff) };
  }

  /** Always loaded anew. Undefined if the department or project no longer exists. */
  async payer(id: string, type: EFeeCollectedType | undefined): Promise<Department | Project | undefined> {
    const store = type === EFeeCollectedType.DEPARTMENT ? ModelRegistry.department : ModelRegistry.project;
    store.forget((each) => each.id === id);
    return (await store.get(id)) ?? undefined;
  }

  async reasonTemplates(): Promise<ReasonTemplate[]> {
    const { companyId } = await this.currentStaff();
    return (await ModelRegistry.reasonTemplate.all({ where: { companyId } })).filter((template) => template !== null);
  }

  async policyOf({ travelPolicyId: id, companyId }: Staff): Promise<TravelPolicy | null | undefined> {
    return (await API.module('travelPolicy').getTravelPolicy({ id, companyId })).data;
  }
}
