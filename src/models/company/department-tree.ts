import { ModelRegistry } from '@api/model';

import { type Department } from './department';

/**
 * Loads a company's departments, newest first, with their `childDepartments`. Returns the roots that `topsOf` picks. A
 * department that is its own ancestor appears only once.
 */
export async function departmentTrees(
  companyId: string,
  topsOf: (departments: Department[]) => Department[],
): Promise<Department[]> {
  const found = await ModelRegistry.department.all({ where: { companyId }, order: [['created_at', 'desc']] });
  const departments = found.filter((department) => department !== null);
  const tops = topsOf(departments);
  for (const department of [...departments, ...tops]) department.childDepartments = [];

  const reached = new Set(tops.map(({ id }) => id));
  const open = [...tops];
  for (const department of open) {
    const children = departments.filter(({ id, parent }) => parent?.id === department.id && !reached.has(id));
    for (const { id } of children) reached.add(id);
    department.childDepartments = children;
    open.push(...children);
  }
  return tops;
}
