/*
 * Runs four checks over texts they must accept and texts they must reject, then compares the names
 * that `withMiddleDots` writes with the expected ones. The check of names calls `withMiddleDots`
 * first, so its results depend on that function too.
 */
import { CheckEmail, CheckMobile, CheckPassword, CheckUsername, withMiddleDots } from './checks';

describe('checks of typed text', () => {
  // `Anna ` has 5 characters, so 25 more letters just reach the limit of 30 and 26 exceed it.
  it.each([
    [
      CheckMobile,
      ['13800000001', '19912345678'],
      ['', null, '1380000000', '138000000011', '12800000001', ' 13800000001'],
    ],
    [
      CheckEmail,
      ['li.lei+trip@mail.example.com.cn'],
      ['', null, 'li', 'li@example', 'li lei@example.com', 'a@b@c.com'],
    ],
    [CheckPassword, ['abc123', 'A'.repeat(20)], ['', 'abc12', 'A'.repeat(21), 'abc_123', 'abc 123', '密码abc123']],
    [
      CheckUsername,
      ['', '欧阳娜娜娜', `Anna ${'b'.repeat(25)}`, '李A-1', '阿依努尔·买买提', `${'阿'.repeat(14)}•${'买'.repeat(15)}`],
      [
        '  ',
        '欧阳娜娜娜娜',
        `Anna ${'b'.repeat(26)}`,
        'Anna-B',
        '李雷 Anna',
        '阿依努尔买买提',
        '阿卜杜热合曼·',
        `阿·${'买'.repeat(29)}`,
      ],
    ],
  ])('%o', (check, good, bad) => {
    // Both filters collect the texts that were judged wrongly, so a failure names them.
    expect(good.filter((text) => !check(text))).toEqual([]);
    expect(bad.filter(check)).toEqual([]);
  });

  it('replaces dots in Chinese names by those of identity documents, and leaves other names unchanged', () => {
    // In the name with two dots, the lookahead leaves 阿 unconsumed, so 阿 can begin the match for
    // the second dot.
    const typed = ['阿依努尔•买买提', '阿依努尔 ・ 买买提', '阿依努尔.买买提', '古丽‧阿·买买提', 'J. Smith', '王小明.'];
    const written = ['阿依努尔·买买提', '阿依努尔·买买提', '阿依努尔·买买提', '古丽·阿·买买提', 'J. Smith', '王小明.'];
    expect(typed.map(withMiddleDots)).toEqual(written);
  });
});
