/*
 * Tests `PeopleChoice` with a source in memory instead of the host app. `setUp` returns the
 * source, whose mocks record the requests, and `tap`, which collects what `updateSelected` returns
 * for each id.
 */
import { type PeoplePage, type PeopleSearch } from '../../core/host-callbacks';
import { type BookingPerson } from '../../core/traveller';
import { PeopleChoice } from './people-choice';

const person = (id: string): BookingPerson => ({ id, name: id, mobile: '' });
/**
 * Exactly two full pages of 20, so only an empty third page shows that the list has ended.
 */
const everybody = Array.from({ length: 40 }, (_, at) => person(`p${at}`));

function setUp(chosen: string[]) {
  const source = {
    companyId: async () => 'firm',
    list: vi.fn(async ({ pageNo, limit }: PeoplePage) => everybody.slice((pageNo - 1) * limit, pageNo * limit)),
    search: vi.fn(async ({ val }: PeopleSearch) => [person(val)]),
  };
  const choice = new PeopleChoice(source, chosen);
  const tap = (...ids: string[]) => ids.map((id) => choice.updateSelected(person(id)));
  return { source, choice, tap };
}

test('the selection keeps its sequence, works without a loaded list, and is limited to nine people', () => {
  const { choice, tap } = setUp([...'abcdefgh']);
  // Starts with eight people. The empty id is ignored, `z` is the ninth, and `y` is refused.
  // Unticking `a` makes room, so the second `y` is accepted.
  expect(tap('', 'z', 'y', 'a', 'y')).toEqual([true, true, false, true, true]);
  expect(choice.copyselectValues.join('')).toBe('bcdefghzy');
});

test('closing the search keeps the selection, and shows the first page without a request', async () => {
  const { source, choice, tap } = setUp(['a', 'b']);
  await choice.pageList.reload();
  await choice.pageList.more();
  tap('c');
  await choice.toSearch();
  expect([choice.pageList.items, source.search.mock.calls]).toEqual([[], []]);
  tap('x', 'y', 'y', 'b');

  // This search is still running when the user closes the search bar. Its late answer must not
  // replace the list of all people.
  let answer!: (found: BookingPerson[]) => void;
  source.search.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const late = choice.getSearchValue('x');
  await choice.cancel();
  answer([person('x')]);
  await late;
  expect(choice.copyselectValues).toEqual(['a', 'c', 'x']);
  expect(choice.pageList.items).toEqual(everybody.slice(0, 20));

  // Page 1 is requested once, because closing the search takes it from the cache. Page 2 is
  // requested again, and then page 3.
  while (choice.pageList.hasMore) await choice.pageList.more();
  expect(choice.pageList.items).toEqual(everybody);
  expect(source.list.mock.calls.map(([{ pageNo }]) => pageNo)).toEqual([1, 2, 2, 3]);
});

test('a new person appears in the list immediately, and the scroll position stays', async () => {
  const { source, choice } = setUp(['a']);
  await choice.pageList.reload();
  await choice.pageList.more();
  source.list.mockImplementation(async ({ pageNo, limit }) =>
    [person('new'), ...everybody].slice((pageNo - 1) * limit, pageNo * limit),
  );
  // Two pages were loaded, so 40 people are shown again, and the new one pushes out `p39`.
  await choice.reloadList();
  expect(choice.pageList.items).toEqual([person('new'), ...everybody.slice(0, 39)]);
  expect(choice.copyselectValues).toEqual(['a']);
});
