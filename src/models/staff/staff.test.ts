/*
 * Tests how the current staff record is found, which ids account changes send, how a supplier
 * login is looked up, and how an account checks contacts and pages through coins. Server data
 * comes from `fakeServers` or from spies on `API`. The session is shared by the tests, so its
 * staff id is removed after each one.
 */
import { ERR } from '@api/errors';
import { API, getSession } from '@api/rpc/client';
import { fakeServers } from '../testing/fake-servers';
import { Account } from './account';
import { Staff } from './staff';

afterEach(() => {
  vi.restoreAllMocks();
  // A leftover id would let the next test skip `signedIn`, because `getCurrentId` looks at the
  // session first.
  delete getSession().staffId;
});

describe('Staff.getCurrent()', () => {
  beforeEach(() => {
    fakeServers({ staff: [{ id: 's', companyId: 'c' }], company: [{ id: 'c', name: '云岭智能' }] });
  });

  it('returns the staff record of the session, after the connection has logged in', async () => {
    // Imitates a login by its one effect that matters here: the staff id appears in the session.
    const signIn = vi.spyOn(API, 'signedIn').mockImplementation(async () => void (getSession().staffId = 's'));
    const staff = await Staff.getCurrent();
    expect([staff?.id, staff?.company?.name]).toEqual(['s', '云岭智能']);
    // `toBe` requires the same object, not just equal data. The id is now in the session, so this
    // call doesn't sign in again.
    expect(await Staff.getCurrent()).toBe(staff);
    expect(signIn).toHaveBeenCalledOnce();
  });

  it('returns undefined without a login', async () => {
    // `NEED_LOGIN` is the one error that `signedInStaffId` swallows. The session still has no id,
    // so the result is undefined.
    vi.spyOn(API, 'signedIn').mockRejectedValue(ERR.NEED_LOGIN());
    expect(await Staff.getCurrent()).toBeUndefined();
  });

  it("rejects if the staff record can't be loaded", async () => {
    vi.spyOn(API, 'signedIn').mockRejectedValue(ERR.SERVER_UNAVAILABLE());
    await expect(Staff.getCurrent()).rejects.toMatchObject({ code: 503 });
    // With an id in the session, the rejecting `signedIn` isn't reached. No record has this id, so
    // the error is now `DATA_NOT_EXIST` with code -1 instead of 503.
    getSession().staffId = 'gone';
    await expect(Staff.getCurrent()).rejects.toMatchObject({ code: -1 });
  });
});

it('changes only the login account of its own person, even if the form contains other ids', async () => {
  const { calls } = fakeServers({});
  const staff = new Staff({ id: 's' });
  const form = { id: 'other', accountId: 'other', email: 'a@b.example', pwd: 'abc123', msgCode: '', msgTicket: '' };
  // Passes a copy because the method writes its id into the object it receives. Otherwise `form`
  // would change, and with it the expected values below.
  await staff.modifyEmail({ ...form });
  await staff.activeByModifyPwd({ ...form });
  // Each request replaces just the key that it uses: `id` in the first, `accountId` in the second.
  // The other key keeps 'other'.
  expect(calls).toEqual([
    ['staff.modifyEmail', { ...form, id: 's' }],
    ['auth.activeByModifyPwd', { ...form, accountId: 's' }],
  ]);
});

it('finds the stored login of a staff member for a supplier', async () => {
  fakeServers({ staffSupplierInfo: [{ id: 'i', staffId: 's', supplierId: 'a' }] });
  const staff = new Staff({ id: 's' });
  expect((await staff.getOneStaffSupplierInfo({ supplierId: 'a' }))?.id).toBe('i');
  // Expects null, not undefined: the search finds nothing, and the method turns the missing first
  // element into null.
  expect(await staff.getOneStaffSupplierInfo({ supplierId: 'b' })).toBeNull();
});

describe('an account', () => {
  it.each([
    ['no contact data', {}, undefined],
    ['good contact data', { mobile: '13800000002', email: 'lin@yunling.example' }, undefined],
    ['a wrong mobile number', { mobile: '1380000' }, '参数 mobile 格式不正确'],
    ['a wrong email address', { email: 'lin@' }, '参数 email 格式不正确'],
  ])('checks its contact data: %s', (_, values, message) => {
    // Wrapped in a function so that `expect` can call it and catch the error.
    const validate = () => new Account(values).validate();
    if (message) expect(validate).toThrow(message);
    else expect(validate).not.toThrow();
  });

  it('loads its coin transactions page by page', async () => {
    const getCoinTradeRecords = vi.fn();
    const getCoinAccountByAccountId = async () => ({ id: 'purse' });
    vi.spyOn(API, 'module').mockReturnValue({ getCoinAccountByAccountId, getCoinTradeRecords } as never);
    await new Account({ id: 'a' }).getCoinAccountChanges(10, 2);
    // The id must be 'purse' from the first request, not the account's 'a'. Size 10 and page 2
    // differ, so swapped arguments would fail.
    expect(getCoinTradeRecords).toHaveBeenCalledWith({ id: 'purse', index: 2, size: 10, converted: false });
  });
});
