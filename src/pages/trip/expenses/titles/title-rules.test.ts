/*
 * Checks the two ways in which the title form reports problems: one field at a time, and the whole
 * form on saving. The table runs `fieldProblem` with a single value, and the last test runs
 * `titleProblem` on a form that is mended step by step. Both compare the exact messages, so a
 * changed text in the rules must be changed here, too.
 */
import { type TitleKey, type TitleValues, fieldProblem, titleFields, titleProblem } from './title-rules';

const digits = (count: number) => '7'.repeat(count);
const nameCharacters = '发票名称请输入数字/字母/汉字/-/_/()';

it.each<[TitleKey, texts: (string | null | undefined)[], problem: string | undefined]>([
  ['name', [undefined, '云岭（杭州）A_b-1(二)'], undefined],
  ['name', ['云', '!'], '发票名称不得少于2个汉字'],
  ['name', ['', '云岭 科技', '云岭 '], nameCharacters],
  ['dutyNumber', ['', digits(15), `${digits(17)}X`, digits(20)], undefined],
  ['dutyNumber', [...[14, 16, 17, 19, 21].map(digits), `${digits(15)} `], '税号长度为15位、18位、20位'],
  ['dutyNumber', [`${digits(17)}x`], '税号请输入数字/大写字母'],
  ['address', ['#1, 随便 ！'], undefined],
  ['tel', [null, '', digits(8), digits(14)], undefined],
  ['tel', [digits(7), digits(15), '0571-8826100', '+8657188261'], '电话号码为8-14位数字'],
  ['bankName', ['杭州银行\u3000（高新） B2'], undefined],
  ['bankName', ['杭州银行-高新', '杭州_银行'], '开户银行请输入汉字/字母/数字/空格/()'],
  ['bankAccount', [digits(9), digits(25), '3305 0161 ab'], undefined],
  ['bankAccount', [digits(8), digits(26), '-'], '银行账号长度为9到25位'],
  ['bankAccount', ['3305-0161-62'], '银行账号请输入字母/数字/空格'],
])('leaving the field %s with %j shows %s', (key, texts, problem) => {
  // The `!` holds because each key in the table has an entry in `titleFields`.
  const field = titleFields.find((each) => each.key === key)!;
  for (const text of texts) expect(fieldProblem(field, { [key]: text }), `"${text}"`).toBe(problem);
});

it('saving shows the first problem, from the top of the form', () => {
  const values: TitleValues = { name: '', dutyNumber: 'x', tel: '1', bankName: '?', bankAccount: '1' };
  // Each step is merged into the same `values`, so earlier repairs remain. The empty first step
  // tests the untouched form, and `{ name: '云 岭' }` still fails because of its space.
  const mended = [{}, { name: '云 岭' }, { name: '云岭' }, { dutyNumber: digits(15) }, { tel: '' }, { bankName: '' }];
  expect([...mended, { bankAccount: '' }].map((step) => titleProblem(Object.assign(values, step)))).toEqual([
    '名称和税号不能为空',
    nameCharacters,
    '税号长度为15位、18位、20位',
    '电话号码为8-14位数字',
    '开户银行请输入汉字/字母/数字/空格/()',
    '银行账号长度为9到25位',
    undefined,
  ]);
});
