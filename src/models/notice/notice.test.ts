/*
 * Checks how one staff member's read mark is updated or deleted, against fake servers that hold
 * one notification and the given marks. Each test acts on the notification and then compares the
 * recorded calls that change data, so a change to another person's mark would show up.
 */
import { ModelRegistry } from '@api/model';
import { Staff } from '../staff/staff';
import { fakeServers } from '../testing/fake-servers';

const state = (id: string, accountId: string, isRead = false) => ({ id, accountId, noticeId: 'n', isRead });
const others = state('others', 'colleague');

/** Opens the notification "n" as the staff member "me", whose login account is "login". `states` are the read marks. */
async function open(...states: object[]) {
  const { calls } = fakeServers({ notice: [{ id: 'n' }], noticeAccount: states as [] });
  const notice = (await ModelRegistry.notice.get('n'))!;
  // Leaves out the calls that only read, such as the search for the read marks.
  const changes = () => calls.filter(([name]) => /update|create|delete/.test(name));
  return { notice, changes };
}

describe('a notification', () => {
  // The two ids differ, so a search by the login account would find the wrong mark.
  beforeEach(() => vi.spyOn(Staff, 'getCurrent').mockResolvedValue(new Staff({ id: 'me', accountId: 'login' })));
  afterEach(() => vi.restoreAllMocks());

  it('is marked as read only once, and only for the current staff member', async () => {
    // Two marks belong to "me"; only the first one found is updated.
    const { notice, changes } = await open(others, state('login', 'login'), state('mine', 'me'), state('second', 'me'));
    expect((await notice.setReadStatus())?.id).toBe('mine');
    expect(await notice.setReadStatus()).toBeUndefined();
    expect(changes()).toEqual([
      ['notice.updateNoticeAccount', { id: 'mine', isRead: true, readTime: expect.any(String) }],
    ]);
  });

  it('is removed only from the list of the current staff member', async () => {
    const { notice, changes } = await open(others, state('mine', 'me'));
    expect(await notice.staffDeleteNotice()).toBe(true);
    expect(changes()).toEqual([['notice.deleteNoticeAccount', { id: 'mine' }]]);
  });

  it("doesn't change for users who haven't received it or aren't logged in", async () => {
    const { notice, changes } = await open(others);
    expect(await notice.setReadStatus()).toBeUndefined();
    // The result is true even if there was no mark to delete.
    expect(await notice.staffDeleteNotice()).toBe(true);
    vi.mocked(Staff.getCurrent).mockResolvedValue(undefined);
    // Without a current staff member, both methods throw before they search.
    await expect(notice.setReadStatus()).rejects.toMatchObject({ code: -24 });
    await expect(notice.staffDeleteNotice()).rejects.toMatchObject({ code: -24 });
    expect(changes()).toEqual([]);
  });
});
