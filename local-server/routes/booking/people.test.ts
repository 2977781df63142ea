/*
 * Tests searches for people and places over HTTP, and the rules for saving external contacts and
 * identity documents over the app's connection. Both act as the same signed-in employee. The HTTP
 * helpers return the reply with its `code` even when access is refused, while a refused call of
 * the app rejects. Sample records supply the existing ids.
 */
import { sampleId } from '../../core/samples';
import { identityInfoSamples } from '../../samples/documents';
import { hemu, sampleLogins, yunling } from '../../samples/people';
import { TestApp } from '../../testing/test-app';
import { requestsOf, testServer } from '../../testing/test-server';

const server = await testServer();
const app = await TestApp.connect(server, '13800000002');
const companyId = sampleId('company', yunling);
const otherCompany = sampleId('company', hemu);

const get = (path: string): Promise<{ code: number; data: { name: string }[] }> =>
  requestsOf(server, '13800000002')(`api/v1/${path}`);
const names = async (path: string) => (await get(path)).data.map(({ name }) => name);

// The number is the first page of each route: the lists of people start at 1 and the places at 0.
it.each([
  [`staff/ofCompany/${companyId}?offset=`, 1],
  [`linkman/ofCompany/${companyId}?offset=`, 1],
  ['place/byLetter/S?isAbroad=false&page=', 0],
])('counts the pages of %s from %i', async (path, first) => {
  const six = await names(`${path}${first}&limit=6`);
  expect(six).toHaveLength(6);
  // Page two with three entries must equal entries four to six of the longer page. If `offset`
  // counted rows instead of pages, the result would be shifted.
  expect(await names(`${path}${first + 1}&limit=3`)).toEqual(six.slice(3));
  expect(await names(`${path}99&limit=3`)).toEqual([]);
});

it("finds people of the caller's company only", async () => {
  expect(await names(`staff/byName/lxz?companyId=${companyId}`)).toEqual(['林晓舟']);
  // "%25" is a percent sign in the URL. It finds nobody, so it is matched as a plain character and
  // not as a wildcard.
  expect(await names(`staff/byName/%25?companyId=${companyId}`)).toEqual([]);
  // The text may stand anywhere in the name, here once in the middle and once at the end.
  expect(await names(`linkman/byname/月?companyId=${companyId}`)).toEqual(['冷月华', '关山月']);
  // Each path ends where the company's id belongs, so the id of the other company can simply be
  // appended.
  for (const path of [
    'staff/ofCompany/',
    'linkman/ofCompany/',
    'staff/byName/a?companyId=',
    'linkman/byname/a?companyId=',
  ]) {
    expect((await get(path + otherCompany)).code, path).toBe(403);
  }
  const theirs = sampleId('department', hemu, '空间设计部');
  // For a foreign department this route replies with an empty object and not with 403.
  expect((await get(`costCenter/getStaffRelatedNewCostCenter/${theirs}`)).data).toEqual({});
});

it.each([
  [{ mobile: '13700001001' }, -1],
  [{ mobile: '13800000003' }, -2],
  [{ mobile: '123' }, -101],
  [{ name: ' ' }, -150],
  [{ companyId: otherCompany }, 403],
])('refuses an external contact with %j, new or changed', async (values, code) => {
  // Each case spoils one field of an otherwise valid contact, so the code can only come from that
  // field.
  const contact = { name: '新客户', mobile: '13700008888', companyId, ...values };
  await expect(app.call('linkman.createLinkman', contact)).rejects.toMatchObject({ code });
  const id = sampleId('linkman', '钱塘');
  // A change sends just the spoiled field and must be refused with the same code as a new contact.
  await expect(app.call('linkman.updateLinkman', { id, ...values })).rejects.toMatchObject({ code });
});

it('stores one document for each person and type, and the one saved last is the newest', async () => {
  const card = { staffId: sampleId('linkman', '尤海波'), certificateType: 1 };
  const { id, idNo } = identityInfoSamples.records().find(({ staffId }) => staffId === card.staffId)!;
  // The reply is compared as text, so a difference in any of its fields is noticed.
  const stored = async () => JSON.stringify(await app.call('staff.getIdentityInfoBy', card));

  const before = await stored();
  // Saves the number that is already stored. The reply must differ all the same, because saving
  // also marks the document as the newest.
  await app.call('staff.updateIdentityInfo', id, { idNo });
  expect(await stored()).not.toBe(before);
  await app.call('staff.createIdentityInfo', { ...card, fullName: '尤海波', idNo: '110101199001011237' });
  // The two lookaheads require the old id and the new number in one reply, in whatever order.
  // Creating a document of a type that exists therefore changes the stored one and keeps its id.
  expect(await stored()).toMatch(new RegExp(`^(?=.*${id})(?=.*110101199001011237)`));

  // The type of a stored document is fixed, since a change could give the person two of one type.
  await expect(app.call('staff.updateIdentityInfo', id, { certificateType: 2 })).rejects.toMatchObject({ code: 403 });
  await expect(app.call('staff.updateIdentityInfo', id, { idNo: '' })).rejects.toMatchObject({ code: -150 });
  const stranger = { staffId: sampleId('staff', hemu, '温书墨'), fullName: '温书墨', idNo };
  await expect(app.call('staff.createIdentityInfo', stranger)).rejects.toMatchObject({ code: 403 });
});

it('has an identity card for each person with a sample login', () => {
  for (const { name } of sampleLogins) {
    const own = identityInfoSamples.records().filter(({ staffId }) => staffId === sampleId('staff', yunling, name));
    // A person without a document gives undefined, which fails the match. The pattern is 17 digits
    // and a final digit or X.
    expect(own[0]?.idNo, name).toMatch(/^\d{17}[\dX]$/);
  }
});
