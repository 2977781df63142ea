/*
 * Tests how the document forms load, edit and save, with a mocked host in place of the real one.
 * Most tests build a `ContactForm` through `setUp`, override single replies to cause a failure,
 * and then check which host calls were made and with what data. They cover retries after a failed
 * save, changes by other users, late replies and switching the type of document. The last two
 * tests use a `StaffForm` to check how a typed Latin name changes.
 */
import { answerTimeout } from '@shared/timeouts';
import { ECertificateType } from '../../core/booking.enums';
import { type HostCallbacks, type WriteReply } from '../../core/host-callbacks';
import { type BookingPerson, type BookingTraveller, type TravellerCertificate } from '../../core/traveller';
import { ContactForm } from './contact-form';
import { StaffForm } from './staff-form';

const { ID, PASSPORT, HKMTP } = ECertificateType;
const contact = { id: 'c', name: '韩梅', mobile: '13700000002' };
/** A passport that was saved when the contact had another name and mobile number. */
const passport: TravellerCertificate = {
  ...{ id: 'passport', staffId: 'c', certificateType: PASSPORT, idNo: 'E1234', fullName: '寒梅' },
  ...{ mobile: '13700000001', lastName: 'HAN', firstName: 'MEI', birthday: '1990-02-15', updatedAt: '2026-01-01' },
};
/**
 * Shares the older name and mobile number of the passport, so both stored documents differ from
 * the contact.
 */
const card = { ...passport, id: 'card', certificateType: ID, idNo: '11010519491231002X' };
/**
 * The contact's current values, which are expected to replace those stored with a document.
 */
const present = { fullName: contact.name, mobile: contact.mobile };

/**
 * Each call gets fresh mocks that accept everything, so a test overrides only the replies it cares
 * about.
 */
function setUp(params: { id?: string; companyId?: string }) {
  const done: WriteReply<never> = { code: 0, msg: '', data: '' };
  const documents: BookingTraveller['CertificatesObj'] = { [ID]: card, [PASSPORT]: passport };
  const host = {
    getTraveller: vi.fn(async () => ({ lastCheckType: PASSPORT, CertificatesObj: documents })),
    getUserInfo: vi.fn(async () => [contact]),
    getExternalStaffId: vi.fn(async (): Promise<BookingPerson | undefined> => contact),
    createExternalStaff: vi.fn(async (): Promise<WriteReply<BookingPerson>> => ({ ...done, data: contact })),
    externalStaff: vi.fn(async (): Promise<WriteReply> => done),
    createTravellerInfo: vi.fn(async () => done),
    updateTravellerInfo: vi.fn(async () => done),
  };
  // The mock has just the functions that the tests need, hence the cast through unknown.
  return { host, form: new ContactForm(host as unknown as HostCallbacks, params) };
}

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

test('a new contact is created only once, and later corrections also change the contact', async () => {
  const { host, form } = setUp({ companyId: 'firm' });
  Object.assign(form.userInfo, { fullName: '韩梅', mobile: contact.mobile, idNo: card.idNo });
  // Going to another type and back must not lose the typed number; the save below still expects
  // it.
  await form.setType(PASSPORT);
  await form.setType(ID);
  // The contact has been created by the time this call fails, so the second save starts with its
  // id.
  host.createTravellerInfo.mockRejectedValueOnce(new Error('系统错误'));
  await expect(form.save()).rejects.toThrow('系统错误');
  form.userInfo.fullName = '韩小梅';
  // The birthday comes from the ID number: 11010519491231002X contains 19491231.
  expect(await form.save()).toMatchObject({ staffId: 'c', idNo: card.idNo, birthday: '1949-12-31' });
  expect(host.createExternalStaff).toHaveBeenCalledOnce();
  // The name was corrected after the contact was created, so the second save sends a change
  // instead of creating again.
  expect(host.externalStaff).toHaveBeenCalledExactlyOnceWith('c', { name: '韩小梅', mobile: contact.mobile });
  expect(host.createTravellerInfo).toHaveBeenLastCalledWith(expect.objectContaining({ fullName: '韩小梅' }));
});

// The first two codes have fixed texts in `ContactForm`. Code 500 has none, so the host's own
// message is shown.
test.each([
  [-1, '手机号不能重复，请修改手机号'],
  [-2, '外部联系人手机号已被目标公司的员工使用'],
  [500, '姓名不能为空'],
])('if the host refuses a contact with %i, no document is saved', async (code, message) => {
  const { host, form } = setUp({ companyId: 'firm' });
  host.createExternalStaff.mockResolvedValue({ code, msg: '姓名不能为空', data: '' });
  await expect(form.save()).rejects.toThrow(message);
  expect(host.createTravellerInfo).not.toHaveBeenCalled();
});

test('an old document is saved with the current name and number, and the contact is only saved if these change', async () => {
  const { host, form } = setUp({ id: 'c' });
  await form.open();
  await form.setType(ID);
  await form.save();
  // The card was stored with 寒梅 and 13700000001, and goes out with 韩梅 and 13700000002.
  expect(host.updateTravellerInfo).toHaveBeenCalledExactlyOnceWith({ ...card, ...present });
  // The name and number equal those loaded with the contact, so there is nothing to change.
  expect(host.externalStaff).not.toHaveBeenCalled();

  form.userInfo.mobile = '13700000003';
  host.externalStaff.mockResolvedValueOnce({ code: -1, msg: '', data: '号码已被使用' });
  await expect(form.save()).rejects.toThrow('号码已被使用');
  expect(host.externalStaff).toHaveBeenCalledWith('c', { name: '韩梅', mobile: '13700000003' });
  // Still the one call from the first save: the refused contact stopped the second before its
  // document was sent.
  expect(host.updateTravellerInfo).toHaveBeenCalledOnce();

  // Digits 7 to 14 are 19920315, which gives the birthday expected below.
  form.userInfo.idNo = '330106199203150027';
  await form.save();
  expect(host.updateTravellerInfo).toHaveBeenLastCalledWith(expect.objectContaining({ birthday: '1992-03-15' }));
});

test("a save keeps other users' changes, and a value that the user restores after a failed save", async () => {
  const { host, form } = setUp({ id: 'c' });
  await form.open();
  form.userInfo.mobile = '13700000003';
  // Stands for a change by another user after the form was opened: a new passport number here, and
  // a new contact name two lines on.
  const stored = { ...passport, idNo: 'E9999', updatedAt: '2026-02-01' };
  host.getTraveller.mockResolvedValue({ lastCheckType: PASSPORT, CertificatesObj: { [PASSPORT]: stored } });
  host.getExternalStaffId.mockResolvedValueOnce({ ...contact, name: '韩小梅' });
  host.updateTravellerInfo.mockRejectedValueOnce(new Error('系统错误'));
  await expect(form.save()).rejects.toThrow('系统错误');
  // The expected merge: the number and name from the other user, and the mobile number from this
  // one.
  const sent = { ...stored, fullName: '韩小梅', mobile: '13700000003' };
  expect(host.updateTravellerInfo).toHaveBeenLastCalledWith(sent);
  expect(host.externalStaff).toHaveBeenLastCalledWith('c', { name: '韩小梅', mobile: '13700000003' });

  // The contact was changed before the document failed, so the host now returns the new mobile
  // number.
  host.getExternalStaffId.mockResolvedValueOnce({ ...contact, name: '韩小梅', mobile: '13700000003' });
  // This equals the number from when the form was opened, but the host holds 13700000003 by now.
  // Comparing with the first loaded value would wrongly skip the change.
  form.userInfo.mobile = contact.mobile;
  expect(await form.save()).toEqual({ ...sent, mobile: contact.mobile });
  expect(host.externalStaff).toHaveBeenLastCalledWith('c', { name: '韩小梅', mobile: contact.mobile });
});

test('after a timeout, the form can load the person again, and the late reply changes nothing', async () => {
  vi.useFakeTimers();
  const { host, form } = setUp({ id: 'c' });
  let answer = (_: BookingPerson) => {};
  // The promise stays open until the test calls `answer`, which the executor sets at once.
  host.getExternalStaffId.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const opening = form.open();
  await vi.advanceTimersByTimeAsync(answerTimeout);
  await opening;
  expect(form).toMatchObject({ failed: true, isOpening: false });
  // The override was used up by the first attempt, so this one gets the contact immediately.
  await form.open();
  form.userInfo.idNo = 'E9';
  // The reply to the first attempt arrives after the user has typed; the number E9 must survive
  // it.
  answer(contact);
  await vi.runAllTimersAsync();
  expect([await form.isSettled(), form.userInfo.idNo]).toEqual([true, 'E9']);
  // Later tests wait for real promises and timers again.
  vi.useRealTimers();
});

test("a new type of document keeps the person's data, but not the document's number and id", async () => {
  const { host, form } = setUp({ id: 'c' });
  // Neither call is awaited, so the type is chosen while the person is still loading. `isSettled`
  // then waits for the result.
  void form.open();
  void form.setType(HKMTP);
  expect(form.choseCardName).toBe('港澳通行证');
  expect(await form.isSettled()).toBe(true);
  // Without `id` and `updatedAt`, the permit is saved as a new document and the stored passport
  // stays as it is.
  const { id: _id, updatedAt: _at, ...person } = { ...passport, ...present };
  expect(form.userInfo).toEqual({ ...person, certificateType: HKMTP, idNo: '' });

  // The leading space is there for `tidy` to remove before the save.
  Object.assign(form.userInfo, { idNo: ' H12345678', fullName: '韩小梅' });
  form.tidy();
  await form.save();
  const sent = { ...person, certificateType: HKMTP, idNo: 'H12345678', fullName: '韩小梅' };
  expect(host.createTravellerInfo).toHaveBeenCalledWith(sent);
  expect(host.externalStaff).toHaveBeenCalledWith('c', { name: '韩小梅', mobile: contact.mobile });
});

test("nothing can be saved if the person couldn't be loaded or was deleted", async () => {
  const { host, form } = setUp({ id: 'c' });
  host.getTraveller.mockRejectedValueOnce(new Error());
  await form.open();
  expect(await form.isSettled()).toBe(false);
  // Undefined stands for a deleted contact. It must block saving just as the failed request above
  // does.
  host.getExternalStaffId.mockResolvedValueOnce(undefined);
  await form.open();
  expect(await form.isSettled()).toBe(false);
  // Both overrides are used up, so this attempt loads normally and the form recovers.
  await form.open();
  expect(await form.isSettled()).toBe(true);
});

// Of these names, only the plain lower-case word becomes capitals. A space, a capital or an
// apostrophe leaves the name as typed.
test.each([
  ['han', 'HAN'],
  ['zi mo', 'zi mo'],
  ['Zi Mo', 'Zi Mo'],
  ["o'neil", "o'neil"],
])('the name %s, typed letter by letter, becomes %s', (typed, name) => {
  const form = new StaffForm({} as HostCallbacks, 's');
  // Passes the whole text each time, as an input field does, including letters that the form has
  // already changed.
  for (const letter of typed) form.type('firstName', form.userInfo.firstName + letter);
  expect(form.userInfo.firstName).toBe(name);
  // Phone keyboards add a space after a word.
  form.type('firstName', name + ' ');
  form.tidy();
  expect(form.userInfo.firstName).toBe(name);
  // If the user inserts a letter in the middle, the other letters don't change.
  const [first, ...rest] = form.userInfo.firstName!;
  form.type('firstName', [first, 'x', ...rest].join(''));
  // The case of the inserted letter is left open, so this compares in lower case. For HAN the text
  // is HxAN, and the next line checks that AN is unchanged.
  expect(form.userInfo.firstName!.toLowerCase()).toBe(`${typed[0]}x${typed.slice(1)}`.toLowerCase());
  expect(form.userInfo.firstName!.slice(2)).toBe(name.slice(1));
});

// ANA is what remains of ANNA after one N is deleted, and the form has to keep it.
test('the user can delete one of two equal letters', () => {
  const form = new StaffForm({} as HostCallbacks, 's');
  for (const text of ['anna', 'ANA']) form.type('firstName', text);
  expect(form.userInfo.firstName).toBe('ANA');
});
