/*
 * Runs `ChosenTravellers` against a fake host whose stored people a test can change or delete
 * between two calls. The tests follow one list through `choose`, `reload`, `remove` and
 * `upToDate`, including calls that overlap or fail. `upToDate` has three outcomes here: undefined
 * if the order can go on, a message if the user has to look again, and a rejection if the request
 * fails.
 */
import { ECertificateType, ITravelerTypeType } from './booking.enums';
import { ChosenTravellers } from './chosen-travellers';
import { type BookingPerson, type BookingTraveller, currentDocument } from './traveller';

const { ID, PASSPORT } = ECertificateType;
const { STAFF, EXTERNAL_TRAVELER } = ITravelerTypeType;

/** A host app with stored people. Their passports have outdated names and mobile numbers. */
function setUp() {
  const person = (id: string): BookingPerson => ({ id, name: `${id}的名字`, mobile: `137${id}` });
  const stored = new Map([...'abcdx'].map((id) => [id, person(id)]));
  // `getUserInfo` replies in the sequence of the ids and leaves out unknown people, so the chosen
  // sequence can't come from the reply.
  const source = {
    getUserInfo: vi.fn(async (ids: string[]) => [...ids].sort().flatMap((id) => stored.get(id) ?? [])),
    getExternalStaffId: vi.fn(async (id: string) => stored.get(id)),
    getTraveller: vi.fn(async (staffId: string): Promise<BookingTraveller> => {
      // This person has no saved document, so only the stored name and number can be shown.
      if (staffId === 'd') return { lastCheckType: ID, CertificatesObj: {} };
      // The empty `staffId` and the old name and number must be replaced with the person's own
      // data. Only the document's type and number are current.
      const old = { staffId: '', fullName: '旧名', mobile: '130', certificateType: PASSPORT, idNo: `E${staffId}` };
      return { lastCheckType: PASSPORT, CertificatesObj: { [PASSPORT]: old } };
    }),
  };
  const people = new ChosenTravellers(source);
  const shown = () =>
    people.list.map((each) => {
      const { staffId, fullName, mobile, idNo } = currentDocument(each)!;
      return [staffId, fullName, mobile, idNo].join(' ');
    });
  // Ids are single letters, so "ba" means b, then a.
  const ids = () => people.list.map((each) => currentDocument(each)!.staffId).join('');
  return { stored, source, people, shown, ids };
}

test('staff come first, in the chosen sequence, with their current name and number on the last saved document', async () => {
  const { stored, people, shown } = setUp();
  // The external traveller is chosen first, to show that the groups decide the sequence and not
  // the time of the choice.
  await people.choose(EXTERNAL_TRAVELER, ['x']);
  await people.choose(STAFF, ['d', 'b']);
  // The first text ends with a space because d has no document number.
  expect(shown()).toEqual(['d d的名字 137d ', 'b b的名字 137b Eb', 'x x的名字 137x Ex']);
  expect(people.list.map(({ itravelerType }) => itravelerType)).toEqual([STAFF, STAFF, EXTERNAL_TRAVELER]);

  stored.set('x', { id: 'x', name: '新名', mobile: '199' });
  // A booking form starts with the travellers of the search.
  const onForm = new ChosenTravellers(setUp().source, people.list);
  // Both start from the same travellers and reload at the same time. `onForm` has a host of its
  // own, in which x keeps the old name.
  await Promise.all([people.reload(), onForm.reload()]);
  expect(shown()[2]).toBe('x 新名 199 Ex');
  expect(onForm.list).toHaveLength(3);
});

test('a person who no longer exists disappears from the booking and the next picker, and the others stay', async () => {
  const { stored, people, ids } = setUp();
  await people.choose(STAFF, ['a', 'b']);
  await people.choose(EXTERNAL_TRAVELER, ['x']);
  stored.delete('x');
  // The next choice is for external travellers only. That a disappears as well shows that `choose`
  // also checks the staff already chosen.
  stored.delete('a');
  await people.choose(EXTERNAL_TRAVELER, ['x', 'c']);
  expect([ids(), people.idsOf(STAFF), people.idsOf(EXTERNAL_TRAVELER)]).toEqual(['bc', ['b'], ['c']]);
});

test('a choice that fails or is replaced by a newer one changes nothing, and a removal during the request stays', async () => {
  const { source, people, ids } = setUp();
  await people.choose(STAFF, ['b', 'a']);
  // Only one document request fails, yet the whole choice is rejected and the earlier b and a stay
  // in their sequence.
  source.getTraveller.mockRejectedValueOnce(new Error());
  await expect(people.choose(STAFF, ['c', 'd'])).rejects.toThrow();
  expect([people.idsOf(STAFF), ids()]).toEqual([['b', 'a'], 'ba']);

  // The second choice starts before the first has finished, and only its people remain.
  await Promise.all([people.choose(STAFF, ['a']), people.choose(STAFF, ['c', 'd'])]);
  expect(ids()).toBe('cd');

  const reloaded = people.reload();
  // The reload began while c was still in the list. Its result must not bring c back.
  people.remove(people.list[0]);
  await reloaded;
  expect(ids()).toBe('d');
});

test('an order uses the latest stored data, and waits if a traveller on the screen no longer exists', async () => {
  const { stored, source, people, ids, shown } = setUp();
  await people.choose(STAFF, ['a', 'b', 'c']);
  // A failed request has to reject, so that it isn't mistaken for people who no longer exist.
  source.getUserInfo.mockRejectedValueOnce(new Error('offline'));
  await expect(people.upToDate()).rejects.toThrow('offline');

  // The record was corrected on another phone, or by a save whose reply arrived late.
  stored.set('a', { id: 'a', name: '新名', mobile: '199' });
  await people.upToDate();
  expect(shown()[0]).toBe('a 新名 199 Ea');

  for (const id of ['b', 'c']) stored.delete(id);
  // The message can still name both people after their records are gone. They have also left the
  // list by then.
  expect(await people.upToDate()).toBe('b的名字、c的名字已离开公司或被删除，请确认出差人信息');
  expect(ids()).toBe('a');
  await people.upToDate();
});

test("an order waits for a second tap if a traveller's document has changed since it was shown", async () => {
  const { source, people } = setUp();
  await people.choose(STAFF, ['a', 'b']);
  // The card is the reply to a single `getTraveller` call, so it replaces only a's passport and b
  // keeps the usual one.
  const onCard = (idNo: string) => {
    const card = { staffId: 'a', fullName: '', mobile: '', certificateType: ID, idNo };
    source.getTraveller.mockResolvedValueOnce({ lastCheckType: ID, CertificatesObj: { [ID]: card } });
    return people.upToDate({ showsDocuments: true });
  };
  expect(await onCard('1101')).toBe('a的名字的证件已变更，请核对后重新提交');
  // The same card passes now, because the call before has already put it in the list. The next one
  // has the same type but another number, so the order waits again.
  expect(await onCard('1101')).toBeUndefined();
  expect(await onCard('1102')).toContain('a的名字的证件');
  // Hotel forms show no documents.
  expect(await people.upToDate()).toBeUndefined();
});

test('a load that is replaced by a newer one resolves with the newer result', async () => {
  const { source, people, ids } = setUp();
  let answer!: (found: BookingPerson[]) => void;
  // The first choice finds nobody. If it resolved with its own result, `ids` would give an empty
  // text instead of "b".
  source.getUserInfo.mockResolvedValueOnce([]);
  // The second reply stays open until `answer` is called, so the first choice is replaced while
  // the newer one is still loading.
  source.getUserInfo.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const first = people.choose(STAFF, ['a']).then(ids);
  void people.choose(STAFF, ['b']);
  answer([{ id: 'b', name: 'b', mobile: '1' }]);
  expect(await first).toBe('b');
});
