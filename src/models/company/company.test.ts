/*
 * Checks the company queries that put their results together from several records or pages:
 * department trees, trips, suppliers and administrators. Each test calls `fakeServers` with its
 * own records before it reads anything, then compares the result, the requests made, or both. One
 * `company` object serves all the tests, so spies set on it or on the registry have to be restored
 * after each test.
 */
import { ModelRegistry, Pager } from '@api/model';
import { EStaffRole } from '../staff/staff.enums';
import { fakeServers } from '../testing/fake-servers';
import { Company } from './company';
import { type Department } from './department';

afterEach(() => vi.restoreAllMocks());

const company = new Company({ id: 'c' });

describe('the departments of a company', () => {
  const department = (id: string, parentId?: string) => ({ id, parentId, companyId: 'c' });
  // Reduces each department to its id followed by the shapes of its children, so a leaf becomes
  // `['b']`. A missing `childDepartments` looks the same as an empty one.
  const shape = (departments?: Department[]): unknown[] =>
    (departments ?? []).map(({ id, childDepartments }) => [id, ...shape(childDepartments)]);

  it('form a tree', async () => {
    // With 25 leaves, one page of 20 records isn't enough: a loader that stopped there would lose
    // some of them.
    const many = Array.from({ length: 25 }, (_, at) => department(`leaf${at}`, 'a1'));
    fakeServers({
      company: [{ id: 'c' }],
      department: [department('a'), department('b'), department('a1', 'a'), ...many, { id: 'x', companyId: 'other' }],
    });
    const leaves = many.map(({ id }) => [id]);
    expect(shape(await company.getAllDepartmentStructure())).toEqual([['a', ['a1', ...leaves]], ['b']]);
    const middle = (await ModelRegistry.department.get('a1'))!;
    expect(shape(await middle.getOneDepartmentStructure())).toEqual([['a1', ...leaves]]);
  });

  it('appear only once if parents form a circle or are missing', async () => {
    // `a`, `b` and `self` each name a parent, so none of them counts as a root.
    const records = [department('a', 'b'), department('b', 'a'), department('self', 'self'), department('root')];
    fakeServers({ company: [{ id: 'c' }], department: records });
    expect(shape(await company.getAllDepartmentStructure())).toEqual([['root']]);
    const inCircle = (await ModelRegistry.department.get('a'))!;
    // From `a`, the walk adds `b` as a child. Under `b` it skips `a`, which has already been
    // reached, and so it ends.
    expect(shape(await inCircle.getOneDepartmentStructure())).toEqual([['a', ['b']]]);

    // Department b can't be loaded.
    const { get } = ModelRegistry.department;
    vi.spyOn(ModelRegistry.department, 'get').mockImplementation(async function (this: never, id, options) {
      // `get` was taken before the spy was set, so this runs the original instead of calling the
      // spy again.
      return id === 'b' ? null : get.call(this, id, options);
    });
    expect(shape(await company.getAllDepartmentStructure())).toEqual([['root']]);
  });

  it('form a tree only below a department from the store', async () => {
    const { calls } = fakeServers({ company: [{ id: 'c' }], department: [department('a')] });
    // Built from plain values, this object has no `company`, so the method throws before it
    // requests the department list.
    const answered = new ModelRegistry.department.$class(department('a'));
    await expect(answered.getOneDepartmentStructure()).rejects.toThrow();
    expect(calls.filter(([name]) => name === 'department.getDepartments')).toEqual([]);
  });
});

describe('the trips of a company', () => {
  const [startTime, endTime] = [new Date(0), new Date(1)];
  const [from, to] = [startTime.toJSON(), endTime.toJSON()];

  // In the first case the two settled conditions are appended to the caller's `$or`. In the
  // second, the outer `$or` already holds the three ways to be open, so the caller's condition is
  // repeated inside each.
  it.each([
    [
      'settled in a period',
      true,
      {
        allInvoicesPassTime: { $gte: from, $lte: to },
        $or: [{ accountId: 's' }, { status: 4 }, { auditStatus: 2 }],
      },
    ],
    [
      'still open at its end',
      false,
      {
        createdAt: { $lte: to },
        $or: [
          { status: 4, allInvoicesPassTime: { $gt: to }, $or: [{ accountId: 's' }] },
          { auditStatus: 2, allInvoicesPassTime: { $gt: to }, $or: [{ accountId: 's' }] },
          { status: { $notIn: [4, -4] }, auditStatus: { $notIn: [2] }, $or: [{ accountId: 's' }] },
        ],
      },
    ],
  ])('are found if they were %s', async (_, isComplete, where) => {
    const { calls } = fakeServers({});
    await company.getTripPlans({ isComplete, startTime, endTime, $or: [{ accountId: 's' }] });
    expect(calls).toEqual([['tripPlan.listTripPlans', { where: { companyId: 'c', ...where }, limit: 20, offset: 0 }]]);
  });
});

it('a company has its own suppliers and the public ones that it has chosen', async () => {
  const supplier = (id: string, companyId: string | null) => ({ id, companyId, isInUse: true });
  const records = { company: [{ id: 'c' }], supplier: [supplier('own', 'c'), supplier('public', null)] };
  fakeServers(records);
  const suppliers = async () => {
    // Without this, the second run could still see the company as it was before its supplier list
    // changed.
    ModelRegistry.company.clearCache();
    // The method overwrites `isInUse: false` with true, so the active suppliers are found all the
    // same.
    const found = await company.getAppointedSuppliers({ where: { isInUse: false } });
    return found.map((each) => each?.id);
  };
  expect(await suppliers()).toEqual(['own']);
  // `public` is added after the company's own supplier, while `gone` has no record and is left
  // out.
  Object.assign(records.company[0], { appointedPubilcSuppliers: '["public","gone"]' });
  expect(await suppliers()).toEqual(['own', 'public']);
});

it('finds the administrators on all pages of the staff list', async () => {
  const staff = Array.from({ length: 23 }, (_, at) => ({ id: `s${at}` }));
  fakeServers({ staff });
  const getStaffs = vi
    .spyOn(company, 'getStaffs')
    .mockImplementation((query) => new Pager(ModelRegistry.staff, { ...query, where: {} }).fetch());
  expect(await company.getManagers()).toHaveLength(23);
  await company.getManagers({ withOwner: true });
  const { ADMIN, OWNER } = EStaffRole;
  expect(getStaffs.mock.calls.map(([query]) => query.where)).toEqual([
    { roleId: { $in: [ADMIN] } },
    { roleId: { $in: [ADMIN, OWNER] } },
  ]);
});
