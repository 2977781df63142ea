/*
 * Checks who may read and change records, by calling operations as different people of one company
 * and as somebody from another. `as` opens a connection for a person, and `method` builds the
 * arguments for a call on a single record. Reading a foreign record gives an empty result, whereas
 * a forbidden change is rejected with code 403. The data is reset after each test, so the cases
 * don't depend on each other.
 */
import { EStaffRole } from '@models/staff/staff.enums';
import { sampleId } from './core/samples';
import { hemu, people, yunling } from './samples/people';
import { codeOf } from './world/cities';
import { TestApp } from './testing/test-app';
import { reset, testServer } from './testing/test-server';

const server = await testServer();
afterEach(() => reset(server));

const [owner, admin, employee, colleague, stranger] = ['沈知远', '顾清扬', '林晓舟', '王建国', '温书墨'];
const company = sampleId('company', yunling);
const staff = (name: string) => sampleId('staff', yunling, name);
const department = sampleId('department', yunling, '前端组');
const hotel = sampleId('accordHotel', yunling, codeOf('北京'));
/**
 * The arguments of the method itself stay together in one array at the end, as `model.call`
 * expects them there.
 */
const method = (entity: string, name: string, id: string, ...args: unknown[]) => ['model.call', entity, name, id, args];

/**
 * Without a name the mobile number is undefined, and the connection is opened without a signed-in
 * person.
 */
const as = (name?: string) => TestApp.connect(server, people.find((person) => person.name === name)?.mobile);

it.each([
  ['staff.getStaff', 'staff.getStaffs'],
  ['department.getDepartment', 'department.getDepartments'],
  ['accordHotel.getAccordHotel', 'accordHotel.getAccordHotels'],
  ['tripPlan.getTripPlan', 'tripPlan.listTripPlans'],
  ['tripPlan.getTripDetail', 'tripPlan.getTripDetails'],
  ['tripPlan.getTripDetailInvoice', 'tripPlan.getTripDetailInvoices'],
  ['tripPlan.getTripPlanLog', 'tripPlan.getTripPlanLogs'],
  ['notice.getNotice', 'notice.getNotices'],
  ['company.getCompany', 'company.listCompany'],
])("%s and %s keep a company's records from other companies", async (get, find) => {
  const [insider, outsider] = [await as(employee), await as(stranger)];
  // The id comes from the insider's own search, so the record surely exists and the empty results
  // below are due to the caller.
  const id = (await insider.call<{ ids: string[] }>(find, {})).ids[0];
  expect(await insider.call(get, { id })).toMatchObject({ id });
  expect(await outsider.call(get, { id })).toBeNull();
  // Asking for the exact id must not reveal that the record exists, so even the count is 0.
  expect(await outsider.call(find, { where: { id } })).toEqual({ ids: [], count: 0 });
});

// `allowed` is a person for whom the call must succeed, or null where no one in the row may do it.
// `refused` lists colleagues without the right, and the test adds the person from the other
// company to each row.
it.each<[what: string, call: unknown[], allowed: string | null, refused: string[]]>([
  ['renaming a department', ['department.updateDepartment', { id: department, name: '网页组' }], admin, [employee]],
  ['deleting a department', ['department.deleteDepartment', { id: department }], admin, [employee]],
  ['a new price', ['accordHotel.updateAccordHotel', { id: hotel, accordPrice: 1 }], admin, [employee]],
  [
    'a new hotel',
    ['accordHotel.createAccordHotel', { companyId: company, cityName: '拉萨', cityCode: '1', accordPrice: 300 }],
    admin,
    [employee],
  ],
  [
    'giving a record away',
    ['accordHotel.updateAccordHotel', { id: hotel, companyId: sampleId('company', hemu) }],
    null,
    [owner],
  ],
  ['renaming somebody', ['staff.updateStaff', { id: staff(employee), name: '林舟' }], employee, [colleague]],
  ['renaming an administrator', ['staff.updateStaff', { id: staff('郑可欣'), name: '郑欣' }], owner, [admin]],
  ['a role', ['staff.updateStaff', { id: staff(employee), roleId: EStaffRole.ADMIN }], owner, [employee, admin]],
  ['a second owner', ['staff.updateStaff', { id: staff(employee), roleId: EStaffRole.OWNER }], null, [owner]],
  [
    'a better policy',
    ['staff.updateStaff', { id: staff(employee), travelPolicyId: sampleId('travelPolicy', yunling, '高管') }],
    admin,
    [employee],
  ],
  ['more points', ['staff.updateStaff', { id: staff(employee), balancePoints: 9999 }], null, [employee, owner]],
  ['deleting somebody', ['staff.deleteStaff', { id: staff(colleague) }], admin, [employee, colleague]],
  ['deleting the owner', ['staff.deleteStaff', { id: staff(owner) }], null, [admin, owner]],
  ['a move', method('staff', 'addDepartment', staff(employee), [{ id: department }]), admin, [employee]],
  ['an invitation', method('company', 'addStaffManual', company, { mobile: '13512345678' }), admin, [employee]],
  ...['getSelfNotices', 'makeNoticeRead', 'getCoinAccountChanges', 'getTripPlans', 'getApproves'].map(
    (name): [string, unknown[], string, string[]] => [
      `a person's ${name}`,
      method('staff', name, staff(employee), ...(name === 'getCoinAccountChanges' ? [] : [{}])),
      employee,
      [colleague, owner],
    ],
  ),
  ["a person's savings", ['tripPlan.getTripPlanSave', { accountId: staff(employee) }], employee, [colleague]],
  ["a person's name for a request", method('staff', 'getStaffSnapshot', staff(employee)), colleague, []],
  [
    'locking the budget of a request',
    ['tripApprove.updateTripApprove', { id: sampleId('trip', employee, 0), lockBudget: true }],
    '周明轩',
    [colleague],
  ],
  [
    'a budget warning',
    [
      'notify.submitNotify',
      {
        key: 'vx_budget_warning',
        userId: staff(employee),
        values: { costCenter: { name: 'A' }, costCenterDeploy: {} },
      },
    ],
    colleague,
    [],
  ],
  ['counting staff', method('department', 'getStaffNum', department), employee, []],
  ['stopping a project', method('project', 'stopProject', sampleId('project', yunling, 0)), admin, [employee]],
])('%s is refused to other companies and to those without the right', async (_, [name, ...args], allowed, refused) => {
  // The refusals come first, because the allowed call may delete or change the record that they
  // refer to.
  for (const person of [stranger, ...refused]) {
    // The person's name is passed as the message, so a failure tells who wasn't refused.
    await expect((await as(person)).call(String(name), ...args), person).rejects.toMatchObject({ code: 403 });
  }
  // It isn't enough that everybody is refused: the person with the right must get a result.
  if (allowed) expect(await (await as(allowed)).call(String(name), ...args)).toBeTruthy();
});

it.each([
  ['a trip that has saved money', 'tripPlan.saveTripPlan', { budget: 1e6, expenditure: 0, status: 1, auditStatus: 0 }],
  ['an approved request', 'approve.submitApprove', { submitter: staff(employee), status: 1 }],
  ["access to another company's notice", 'notice.createNoticeAccount', { noticeId: 'any' }],
])('nobody can create %s by themselves', async (_, name, values) => {
  // The record is given to the employee, so a refusal can't be explained by a foreign owner. The
  // values under test are spread last.
  const own = { belongTo: staff(employee), accountId: staff(employee), ...values };
  await expect((await as(employee)).call(name, own)).rejects.toThrow();
});

it("colleagues can't see which notices somebody has read", async () => {
  // The search itself is permitted to both people, and only the number of records found differs.
  const readings = async (name: string) =>
    (
      await (
        await as(name)
      ).call<{ count: number }>('notice.getNoticeAccounts', { where: { accountId: staff(employee) } })
    ).count;
  // Shows that there are readings to find. Without this, the 0 for the colleague would prove
  // nothing.
  expect(await readings(employee)).toBeGreaterThan(0);
  expect(await readings(colleague)).toBe(0);
});

it('a staff member who was added manually becomes active with the first login, and can be deleted', async () => {
  const mobile = '13512345678';
  const manager = await as(admin);
  // Called twice with the same number: before the staff record exists it returns an account, and
  // afterwards it only says that the person is in the company.
  const invite = () =>
    manager.call<{ accountId: string }>('model.call', 'company', 'addStaffManual', company, [{ mobile }]);
  const { accountId } = await invite();
  // The new record is tied to the invited account by `accountId`. No company is given, and the
  // check below shows that it becomes the manager's.
  const { id } = await manager.call<{ id: string }>('staff.createStaff', {
    name: '阮青',
    mobile,
    accountId,
    roleId: 1,
  });
  expect(await manager.call('staff.getStaff', { id })).toMatchObject({ status: 0, companyId: company });
  expect(await invite()).toEqual({ isInCompany: true });

  // The login uses a connection without a person, since the new staff member has never signed in.
  const login = await (await as()).call('auth.login', { account: mobile, pwd: 'abc123' });
  // The login leads to the account from the invitation and asks for a new password.
  expect(login).toMatchObject({ accountId, is_need_change_pwd: true });
  expect(server.signIn(mobile).staffId).toBe(id);

  await manager.call('staff.deleteStaff', { id });
  // After the deletion the number still signs in, but it no longer leads to a staff record.
  expect(server.signIn(mobile).staffId).toBeUndefined();
  // Departments of a deleted person are an empty list, so the membership has gone together with
  // the record.
  expect(await manager.call('model.call', 'staff', 'getDepartments', id, [])).toEqual([]);
});
