/*
 * Supplies departments, projects, cost centers and reasons of a company to the booking package.
 * Except for cost centers, which come from a plain request, the records are read through the model
 * stores and cut down to the fields that the package needs. List queries share `allOf`, and
 * departments share `copyOf`, so a change to either affects several callbacks.
 */
import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { HostApi } from '@api/http/host-api';
import { type Query } from '@api/model';
import { EDepartmentStatus } from '@models/company/company.enums';
import { type Department } from '@models/company/department';
import { ModelsService } from '@models/models.service';
import { EProjectStatus } from '@models/trip/trip.enums';
import { pick } from '@shared/pick';
import { urlPath } from '@shared/url-path';
import { type BookingDepartment, type HostCallbacks, type Named, type PremiumReason } from '../entry-services';

const stamps = ['createdAt', 'updatedAt', 'deletedAt'] as const;

/** The booking package gets copies of the records, because its pickers change them. */
@Injectable({ providedIn: 'root' })
export class BookingCompanyService {
  private readonly host = inject(HostApi);
  private readonly models = inject(ModelsService);

  /**
   * Throws the same error whether the company is unknown or has no root department.
   */
  async getRootDepartment(companyId: string): Promise<BookingDepartment> {
    const root = await (await this.models.company.get(companyId))?.getRootDepartment();
    if (!root) throw ERR.DATA_NOT_EXIST();
    return copyOf(root);
  }

  async getDepartments(parentId: string): Promise<BookingDepartment[]> {
    const below = await allOf(this.models.department, { parentId });
    // Closed departments are removed after loading, whereas `getProjects` excludes stopped
    // projects in the query itself.
    return below.filter(({ status }) => status !== EDepartmentStatus.LOGOFF).map(copyOf);
  }

  async getProjects(companyId: string): Promise<Named[]> {
    const projects = await allOf(this.models.project, { companyId, status: { $ne: EProjectStatus.STOP } });
    return projects.map((project) => pick(project, 'id', 'name', 'companyId'));
  }

  async getCostCenter(organizeId: string): Promise<Named[]> {
    const path = urlPath`/api/v1/costCenter/getStaffRelatedNewCostCenter/${organizeId}`;
    const lists = await this.host.get<Record<string, Named[] | null> | null>(path);
    // Keeps the first cost center of each list and skips lists that are null or empty: `{ a: [x,
    // y], b: null, c: [] }` gives `[x]`.
    return Object.values(lists ?? {}).flatMap((list) => list?.slice(0, 1) ?? []);
  }

  /**
   * Wraps the reasons in the form of a server reply, which the callback's type asks for.
   * `responseTime` is the time in milliseconds that loading took here.
   */
  async getReason(companyId: string): ReturnType<HostCallbacks['getReason']> {
    const began = Date.now();
    const reasons = await allOf(this.models.reasonTemplate, { companyId });
    const data = reasons.map((reason) => pick(reason, 'id', 'reason', 'isDefault', 'companyId'));
    return { code: 0, msg: '', data, responseTime: Date.now() - began };
  }

  async getPremiumReason(companyId: string): Promise<PremiumReason[]> {
    const rules = await allOf(this.models.premiumRule, { companyId });
    return rules.map((rule) => pick(rule, 'id', 'premiumReason', 'isDefault', 'companyId', ...stamps));
  }
}

/**
 * Queries with the oldest record first and a limit of 100. The store may return null in place of a
 * record, so those entries are dropped and callers can read fields without a check.
 */
async function allOf<T>(store: { all(query: Query): Promise<(T | null)[]> }, where: Query['where']): Promise<T[]> {
  return (await store.all({ where, order: [['created_at', 'asc']], limit: 100 })).filter((each) => each !== null);
}

/**
 * Fields not named here don't reach the package, so a new field of `BookingDepartment` has to be
 * added to this list too.
 */
function copyOf(department: Department): BookingDepartment {
  return pick(department, 'id', 'code', 'name', 'isDefault', 'parentId', 'managerId', 'companyId', ...stamps);
}
