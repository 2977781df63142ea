/*
 * Checks notices by their titles and the number of paragraphs in each group, so most of the
 * wording can change without touching the tests.
 */
import { noticeOf } from './notice-texts';

it.each<[number | undefined, string, number[]]>([
  [1, '内容声明', [1]],
  [2, '锂电池及危险品乘机须知', [42, 12]],
  [4, '携带行李说明', [2]],
  [5, '预订须知', [5, 4, 5, 5, 5]],
  [6, '', [2, 2, 2, 3]],
  [7, '升舱券', [4]],
  [8, '升房券', [3]],
  [0, '', []],
  [10, '', []],
  [undefined, '', []],
])('notice %s has the title "%s", and groups with these numbers of paragraphs: %j', (num, title, sizes) => {
  const notice = noticeOf(num, 'handed in');
  expect([notice.title, notice.groups.map((group) => group.length)]).toEqual([title, sizes]);
  // Notices with a fixed text must ignore the rules that the caller passes along.
  expect(JSON.stringify(notice)).not.toContain('handed in');
});

it.each([
  [3, '退改签规则'],
  [9, '退订规则'],
])('notice %i shows the rules from its parameter, with the title "%s"', (num, title) => {
  expect(noticeOf(num, '不可退')).toEqual({ title, groups: [[{ type: 'txt', con: '不可退' }]] });
});
