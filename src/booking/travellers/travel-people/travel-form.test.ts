/*
 * Runs TravelForm against a fake host and checks three things: the text for the first mistake, the
 * empty document of an external contact, and the cost centre after a quick change of payer.
 * filledForm builds a form that passes the whole check, and the tests then change parts of it. The
 * fake answers are derived from the ids, so an expected value such as 'no. b' or 'sales1' shows
 * which request it came from.
 */
import { ECertificateType, ITravelerTypeType } from '../../core/booking.enums';
import { type CurrentUser, type Named } from '../../core/host-callbacks';
import { type BookingTraveller, currentDocument } from '../../core/traveller';
import { TravelForm } from './travel-form';

const { STAFF, EXTERNAL_TRAVELER } = ITravelerTypeType;
const person = (id: string) => ({ id, name: `name of ${id}`, mobile: '13700000001' });

/** The person "new" has no document yet. */
async function documentsOf(staffId: string): Promise<BookingTraveller> {
  const card = { staffId, certificateType: ECertificateType.ID, idNo: `no. ${staffId}`, fullName: '', mobile: '' };
  return { lastCheckType: ECertificateType.ID, CertificatesObj: staffId === 'new' ? {} : { 1: card } };
}

/**
 * Waits for the contact, payer and staff, so problem() returns undefined until a test changes
 * something. getUserInfo answers sorted by id, a before b, although the staff are chosen as b, a.
 * Code that relied on the order of the answer would therefore show up in numbers().
 */
async function filledForm() {
  const host = {
    getCurrentUserInfo: async () => ({ name: '林晓舟', mobile: '13800000002' }) as CurrentUser,
    getUserInfo: vi.fn(async (ids: string[]) => [...ids].sort().map(person)),
    getExternalStaffId: async (id: string) => person(id),
    getTraveller: vi.fn(documentsOf),
    getCostCenter: vi.fn(async (id: string): Promise<Named[]> => [1, 2].map((at) => ({ id: id + at, name: '' }))),
  };
  const form = new TravelForm(host);
  await form.suggestContact();
  await form.setPayer({ data: { id: 'sales', name: '销售部' }, type: 'DEPARTMENT' });
  form.setReason({ id: 'r', name: '客户拜访', writeReason: '去上海拜访两家老客户' });
  const { people } = form;
  await people.choose(STAFF, ['b', 'a']);
  const numbers = () => people.list.map((each) => currentDocument(each)?.idNo);
  return { host, form, people, numbers };
}

// The order of the checks matters here: with the name 'Li' and the mobile number '1', the name is
// reported because it is checked first.
test.each<[string | undefined, (form: TravelForm) => unknown]>([
  [undefined, (form) => Object.assign(form.contactsPeople, { name: '阿依古丽·买买提', mobile: '16612345678' })],
  ['请选择出差人或外部联系人', (form) => form.people.choose(STAFF, [])],
  ['请输入出差人证件号信息', (form) => form.people.choose(STAFF, ['a', 'new'])],
  ['请填写联系人', (form) => Object.assign(form.contactsPeople, { name: '', mobile: '' })],
  ['请填写联系人手机号', (form) => Object.assign(form.contactsPeople, { name: 'Li', mobile: '' })],
  ['联系人姓名格式不正确', (form) => Object.assign(form.contactsPeople, { name: 'Li', mobile: '1' })],
  ['请输入有效手机号', (form) => (form.contactsPeople.mobile = '12912345678')],
  ['请输入有效手机号', (form) => (form.contactsPeople.mobile = '138000000021')],
])('the check of the form returns %s', async (problem, change) => {
  const { form } = await filledForm();
  // Some changes return a promise and others a plain value; await takes both.
  await change(form);
  expect(form.problem()).toBe(problem);
});

test('an external contact without a document gets an empty one', async () => {
  const { form, people, numbers } = await filledForm();
  await people.choose(EXTERNAL_TRAVELER, ['new', 'x']);
  expect(form.problem()).toBeUndefined();
  expect(numbers()).toEqual(['no. b', 'no. a', '', 'no. x']);
});

test("a payer without a cost centre doesn't use the cost centre of the payer before", async () => {
  const { host, form } = await filledForm();
  expect(form.orderOptions.costCenterId).toBe('sales1');
  const overtaken = form.setPayer({ data: { id: 'lab', name: '' }, type: 'DEPARTMENT' });
  // Set after the call for 'lab', so the empty answer is meant for 'park'. The cost centre 'lab1'
  // of the overtaken call must not end up in the options.
  host.getCostCenter.mockResolvedValueOnce([]);
  await Promise.all([form.setPayer({ data: { id: 'park', name: '' }, type: 'PROJECT' }), overtaken]);
  // toStrictEqual also fails on a key that is present but undefined, so costCenterId has to be
  // absent.
  expect(form.orderOptions).toStrictEqual({
    ...{ organizeType: 'PROJECT', organizeId: 'park' },
    ...{ causeType: '客户拜访', cause: '去上海拜访两家老客户' },
  });
});
