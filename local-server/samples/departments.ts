/*
 * Builds the departments of each company found in `people`, and the links from staff to
 * departments. A company's first entry is a root department made from the company name, and the
 * others hang below it through `parents`. Both sample sets build ids from the same company and
 * name through `sampleId`, so a link's `departmentId` matches its department without a lookup.
 */
import { EDepartmentStatus } from '@models/company/company.enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { departments, staffDepartments } from '../tables/departments';
import { people } from './people';

/** Departments with the departments below them. All others are directly below the root. */
const parents: Record<string, string[]> = {
  产品研发中心: ['硬件研发部', '软件研发部', '测试部', '产品设计部'],
  软件研发部: ['前端组', '后端组', '算法组'],
  市场营销中心: ['华东销售部', '华南销售部', '华北销售部', '西南销售部', '海外业务部', '品牌市场部', '客户成功部'],
  供应链中心: ['采购部', '生产制造部', '质量管理部', '仓储物流部'],
};

/**
 * The suffix is cut just at the end of the name; a name without it loses only its first two
 * characters.
 */
const rootOf = (company: string) => company.slice(2).replace(/有限公司$/, '');

export const departmentSamples = samplesOf(departments, () =>
  [...new Set(people.map(({ company }) => company))].flatMap((company) => {
    const members = people.filter((person) => person.company === company);
    // Departments come from the people, so a parent named in `parents` needs at least one person
    // in the company. Otherwise its children point to an id that has no department.
    const names = [rootOf(company), ...new Set(members.map(({ department }) => department))];
    return names.map((name, at) => {
      // The first person listed in a department manages it. The root normally has no members of
      // its own, so the company's first person does.
      const head = members.find(({ department }) => department === name) ?? members[0];
      const parent = Object.keys(parents).find((each) => parents[each].includes(name)) ?? names[0];
      return {
        id: sampleId('department', company, name),
        createdAt: daysAgo(800 - at),
        name,
        code: String(at).padStart(3, '0'),
        isDefault: at === 0,
        parentId: at === 0 ? null : sampleId('department', company, parent),
        managerId: sampleId('staff', company, head.name),
        companyId: sampleId('company', company),
        status: EDepartmentStatus.NORMAL,
      };
    });
  }),
);

/**
 * People who have left keep no department.
 */
export const staffDepartmentSamples = samplesOf(staffDepartments, () =>
  people
    .filter(({ hasLeft }) => !hasLeft)
    .map(({ company, name, department }) => ({
      id: sampleId('staffDepartment', company, name),
      staffId: sampleId('staff', company, name),
      departmentId: sampleId('department', company, department),
    })),
);
