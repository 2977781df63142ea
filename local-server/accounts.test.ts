/*
 * Tests how people get into the app: passwords, SMS codes, mail links, platform logins,
 * invitations and the registration of a company. The tests act as the app does, with remote calls
 * to a test server. All of them share one server, which is reset before each test, so they must
 * run one after another. `app` is a fresh connection without a user, and connections opened with a
 * mobile number act for that person.
 */
import { ERR } from '@api/errors';
import { EAllowLogin } from '@models/company/company.enums';
import { EStaffStatus } from '@models/staff/staff.enums';
import { sampleId } from './core/samples';
import { people, yunling } from './samples/people';
import { companies } from './tables/companies';
import { staffs } from './tables/staffs';
import { type LoginRecord, TestApp } from './testing/test-app';
import { reset, testServer } from './testing/test-server';

const server = await testServer();
let app: TestApp;
beforeEach(async () => {
  await reset(server);
  app = await TestApp.connect(server);
});

const traveller = '13800000002';
/**
 * The sample people start with the password `abc123`.
 */
const signIn = (account: string, pwd = 'abc123') => app.call<LoginRecord>('auth.login', { account, pwd });

/** Returns the id of the new staff record in the manager's company. */
async function invite(manager: TestApp, contact: { mobile: string; email?: string }): Promise<string> {
  // `model.call` takes the entity, the method, the record's id and the list of arguments, so the
  // contact is wrapped in a list of its own. The call must come first, because its answer holds
  // the account id that the new staff record needs.
  const added = ['company', 'addStaffManual', sampleId('company', yunling), [contact]];
  const { accountId } = await manager.call<{ accountId: string }>('model.call', ...added);
  const person = { name: '阮青', sex: 2, roleId: 1, accountId, ...contact };
  return (await manager.call<{ id: string }>('staff.createStaff', person)).id;
}

/** Requests an SMS code, and returns the form that the user sends. */
async function typedCode(mobile: string, msgCode = '123456') {
  // The server accepts `123456` as the code for the ticket. Tests pass another code to play a user
  // who mistypes it.
  const { ticket } = await app.call<{ ticket: string }>('checkcode.getMsgCheckCode', { mobile });
  return { mobile, msgCode, msgTicket: ticket };
}

it('an SMS code lets the user replace a forgotten password once', async () => {
  expect(await app.call('auth.validateMsgCheckCode', await typedCode(traveller, '000000'))).toBeNull();
  const code = await typedCode(traveller);
  // The permission goes back unchanged, except that the reset expects `expireAt` under the name
  // `timestamp`.
  const { expireAt, ...permission } = await app.call<Record<string, unknown>>('auth.validateMsgCheckCode', code);
  // A code that has been accepted once is refused the second time, with null and not with an
  // error.
  expect(await app.call('auth.validateMsgCheckCode', code)).toBeNull();

  const replace = (changes: object = {}) =>
    app.call('auth.resetPwdByMobile', { ...permission, timestamp: expireAt, pwd: 'new123', ...changes });
  // The permission is bound to the account it was given for. With another person's account id it
  // is refused just like an expired one.
  const { auth } = server.signIn('13800000003');
  await expect(replace({ accountId: auth.accountId })).rejects.toMatchObject({ msg: '已过有效期' });
  // Seven characters are a valid length, so this password fails only because it has no letters or
  // digits. The refusal doesn't use up the permission, as the next call shows.
  await expect(replace({ pwd: '六位以上的密码' })).rejects.toMatchObject({ msg: '密码格式应为6-20位字母或数字' });
  await replace();
  expect(await signIn(traveller, 'new123')).toHaveProperty('token');
  await expect(signIn(traveller)).rejects.toMatchObject({ code: -21 });
  // The password is valid and differs from the current one, so only the used permission can be the
  // reason for the refusal.
  await expect(replace({ pwd: 'again123' })).rejects.toMatchObject({ msg: '已过有效期' });
});

it("a first password can't be replaced by itself, in either way of changing it", async () => {
  const newcomer = '13800000004';
  const mine = await TestApp.connect(server, newcomer);
  // `activeByModifyPwd` is given the id of the staff record in its field `accountId`.
  const accountId = server.signIn(newcomer).staffId;
  const code = await typedCode(newcomer);
  const change = (pwd: string) => mine.call('auth.activeByModifyPwd', { ...code, accountId, pwd });
  const { expireAt, ...permission } = await app.call<Record<string, unknown>>(
    'auth.validateMsgCheckCode',
    await typedCode(newcomer),
  );
  // Hides the imported `reset` inside this test.
  const reset = (pwd: string) => app.call('auth.resetPwdByMobile', { ...permission, timestamp: expireAt, pwd });
  for (const replace of [change, reset])
    await expect(replace('abc123')).rejects.toMatchObject({ msg: '新密码不能与初始密码相同' });
  // Both attempts were refused, so the first password still works and the user is still told to
  // change it. The same SMS code then serves for the successful change, because a refused password
  // doesn't use it up.
  expect(await signIn(newcomer)).toHaveProperty('is_need_change_pwd', true);
  await change('own123');
  expect(await signIn(newcomer, 'own123')).not.toHaveProperty('is_need_change_pwd');
  mine.close();
});

// Each row's values are laid over a correct id and password, so the row alone causes the refusal.
// An undefined `pwd` removes the old password, and the empty last row simply has no SMS code.
it.each<[what: string, operation: string, values: object, code: number]>([
  ['a weak password', 'modifyPwd', { newPwd: '123' }, -105],
  ['a new password without the old one', 'modifyPwd', { newPwd: 'new123', pwd: undefined }, ERR.PWD_ERROR.code],
  ['an invalid e-mail address', 'modifyEmail', { email: 'lin' }, ERR.EMAIL_FORMAT_INVALID.code],
  ['a mobile number without a valid SMS code', 'modifyMobile', {}, ERR.CODE_ERROR.code],
])("a login can't be changed to %s", async (_, operation, values, code) => {
  const mine = await TestApp.connect(server, traveller);
  const own = { id: server.signIn(traveller).staffId, pwd: 'abc123' };
  await expect(mine.call(`staff.${operation}`, { ...own, ...values })).rejects.toMatchObject({ code });
  mine.close();
});

it('the user can sign in with an e-mail address after opening the link in the mail', async () => {
  const email = 'he.xinyue@yunling.example';
  vi.spyOn(console, 'info').mockReturnValue();
  expect(await app.call('auth.reSendActiveLink', { email })).toBe(true);
  const [accountId, sign, timestamp] = server.mailedLink(email)!.split('/').slice(3);
  const open = (link: object) => app.call('auth.activeByEmail', { accountId, sign, timestamp, ...link });
  // One more digit would make the link valid for longer. The refusal shows that the time can't be
  // changed without a new signature.
  await expect(open({ timestamp: `${timestamp}0` })).rejects.toMatchObject({ code: -27, msg: '激活链接已经失效' });
  expect(await open({})).toMatchObject({ email });
  expect(await signIn(email)).toMatchObject({ accountId });
  // The link works only once.
  await expect(open({})).rejects.toMatchObject({ code: -27 });
});

it('platforms and agents only sign in accounts that are bound to them, and a code works once', async () => {
  const { accountId } = server.signIn(traveller).auth;
  const code = server.platformCode('wechat', traveller);
  // The failed attempt doesn't use up the code: the next call signs in with it.
  await expect(app.call('ddtalk.loginByDdTalkCode', { corpid: '1', code })).rejects.toMatchObject({ code: -19 });
  expect(await app.call('auth.authWeChatLogin', { code })).toMatchObject({ accountId });
  expect(await app.call('auth.authWeChatLogin', { code })).toBeNull();

  const unbound = await TestApp.connect(server, traveller);
  await unbound.call('auth.destroyWechatOpenId', {});
  unbound.close();
  // The first code is used up, so a new one is needed to show that null now comes from the missing
  // binding.
  expect(await app.call('auth.authWeChatLogin', { code: server.platformCode('wechat', traveller) })).toBeNull();

  expect(await app.call('auth.loginForAgent', { mobile: traveller })).toMatchObject({ accountId });
  expect(await app.call('auth.loginForAgent', { mobile: '13800000003' })).toBeNull();
});

it('people whose numbers were mistyped in an invitation are not taken for the invited colleague', async () => {
  const manager = await TestApp.connect(server, '13800000001');
  // The numbers are 13700000003, 13700000004 and 13700000005.
  const [stranger, other, corrected] = [3, 4, 5].map((last) => `1370000000${last}`);
  const member = people.find(({ name }) => name === '季晨光')!;
  const email = 'ruan.qing@yunling.example';
  const known = async (mobile: string) => app.call('auth.inviteStaffone', await typedCode(mobile));
  // The manager deletes the first two invitations and corrects the mobile number of the third. The
  // second number belongs to somebody who already has an account.
  for (const [mobile, correction] of [[stranger], [member.mobile], [other, corrected]]) {
    // Spreading `false` adds nothing, so the existing member is invited without an e-mail address.
    const contact = { mobile, ...(mobile !== member.mobile && { email }) };
    const id = await invite(manager, contact);
    if (mobile === member.mobile) {
      // The member is found under his own name, not under the name that the manager typed in the
      // invitation.
      expect(await known(mobile)).toMatchObject({ staff: { name: '季晨光' } });
      await signIn(mobile);
    }
    if (correction) await manager.call('staff.updateStaff', { id, mobile: correction });
    else await manager.call('staff.deleteStaff', { id });
  }
  manager.close();
  // Neither the deleted nor the corrected invitation leaves a trace at the wrong number. The
  // invited name is found only at the corrected one.
  for (const mobile of [stranger, other]) expect(await known(mobile)).not.toHaveProperty('staff');
  expect(await known(member.mobile)).toMatchObject({ staff: { name: '季晨光' } });
  expect(await known(corrected)).toMatchObject({ staff: { name: '阮青' } });
});

it('people who are signed in accept the invitation of a second company by switching to it', async () => {
  const member = people.find(({ name }) => name === '季晨光')!;
  const apps = ['13800000001', traveller, member.mobile].map((mobile) => TestApp.connect(server, mobile));
  const [manager, colleague, mine] = await Promise.all(apps);
  const staffId = await invite(manager, { mobile: member.mobile });
  const switchTo = (id: string | undefined, by = mine) => by.call('auth.setCurrentStaffId', { staffId: id });
  // Reads the table directly, without the rights of any caller.
  const status = () => server.table(staffs).need(staffId).status;
  const allowLogin = (allowed: EAllowLogin) =>
    server.table(companies).update(sampleId('company', yunling), { allowLogin: allowed });

  // The elements are evaluated from left to right, so `status()` sees the state after the switch.
  // Somebody else can't accept the invitation, and neither does a switch without an id.
  expect([await switchTo(staffId, colleague), status()]).toEqual([null, EStaffStatus.INVITED]);
  expect([await switchTo(undefined), status()]).toEqual([null, EStaffStatus.INVITED]);
  // While the company forbids login, the switch is refused and the invitation stays open, so it
  // can still be accepted afterwards.
  allowLogin(EAllowLogin.FORBIDDEN);
  expect([await switchTo(staffId), status()]).toEqual([null, EStaffStatus.INVITED]);
  allowLogin(EAllowLogin.ALLOWED);
  expect([await switchTo(staffId), status()]).toMatchObject([{ id: staffId }, EStaffStatus.ACTIVE]);
  for (const each of [manager, colleague, mine]) each.close();
});

it('the founder of a registered company can sign in, and so can people whom the founder invites', async () => {
  const founder = '13700000001';
  await expect(app.call('auth.checkEmailAndMobile', { mobile: traveller })).rejects.toMatchObject({ code: -100 });
  await app.call('auth.checkEmailAndMobile', { mobile: founder });
  const registration = { pwd: 'found123', name: '宁波远帆贸易有限公司', userName: '江远' };
  const code = await typedCode(founder);
  // The weak password is refused without using up the SMS code, which the valid registration then
  // sends again.
  const weak = app.call('auth.registerCompany', { ...registration, ...code, pwd: '123' });
  await expect(weak).rejects.toMatchObject({ code: -105 });
  await app.call('auth.registerCompany', { ...registration, ...code });
  expect(await signIn(founder, 'found123')).toHaveProperty('token');

  const owner = await TestApp.connect(server, founder);
  const [{ id, companyId }] = await owner.call<{ id: string; companyId: string }[]>('staff.getStaffsByAccountId');
  // Follows the two steps of an invited person: the SMS code gives a ticket and the person's known
  // data, and the ticket then allows the actual joining.
  const join = async (operation: string, mobile: string, person: object) => {
    const { ticket, staff } = await app.call<{ ticket: string; staff?: object }>(
      'auth.inviteStaffone',
      await typedCode(mobile),
    );
    return { staff, answer: await app.call(operation, { mobile, companyId, msgTicket: ticket, ...person }) };
  };
  const newcomer = { name: '陆小路', pwd: 'join123', sex: 1, avatarColor: '#488AFF' };
  // The company has no invitation link yet, so nobody can join. The same person succeeds once the
  // owner has created one.
  await expect(join('auth.invitedNewStaffRegister', '13700000002', newcomer)).rejects.toMatchObject({ code: -39 });

  await owner.call('model.call', 'staff', 'createInvitedLinkV2', id, ['https://app.test/']);
  owner.close();
  expect((await join('auth.invitedNewStaffRegister', '13700000002', newcomer)).staff).toBeUndefined();
  expect(await signIn('13700000002', 'join123')).toHaveProperty('token');
  // The traveller already has an account in another company, so her data is found and she joins
  // without a new password. The sex is sent as text but returned as a number.
  expect(await join('auth.joinAnCompany', traveller, { name: '林晓舟', sex: '女' })).toEqual({
    staff: { name: '林晓舟', sex: 2 },
    answer: { inCompany: true },
  });
  const member = await TestApp.connect(server, traveller);
  const policy = await member.call<{ id: string }>('model.call', 'company', 'getDefaultTravelPolicy', companyId, []);
  const staff = await member.call<{ ridePolicyId: string }>('staff.getCompanyStaff', { companyId });
  // New members get the company's default travel policy.
  expect(staff).toMatchObject({ name: '林晓舟', sex: 2, travelPolicyId: policy.id });
  expect(staff.ridePolicyId, 'she may call cars').toBeTruthy();
  member.close();

  // A person who has left their only company still has an account.
  const manager = await TestApp.connect(server, '13800000001');
  const { mobile } = people.find(({ name }) => name === '张伟')!;
  // This is his only staff record, so afterwards he has an account without a company.
  await manager.call('staff.deleteStaff', { id: server.signIn(mobile).staffId });
  manager.close();
  expect(await join('auth.joinAnCompany', mobile, { name: '张伟', sex: '男' })).toEqual({
    staff: { name: '张伟', sex: 1 },
    answer: { inCompany: true },
  });
});
