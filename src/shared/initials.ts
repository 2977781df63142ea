const bySound = new Intl.Collator('zh-CN-u-co-pinyin');
/** For each letter in `letters`, the first character in pinyin order whose pinyin begins with this letter. */
const firsts = '阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨他屲夕丫帀';
const letters = 'abcdefghjklmnopqrstwxyz';
/** Characters that have another pronunciation as surnames. */
const surnames: Partial<Record<string, string>> = { 单: 's', 解: 'x', 曾: 'z', 翟: 'z', 区: 'o', 查: 'z', 仇: 'q' };

/** The pinyin initials of a person's name: "钱塘" gives "qt". Latin letters stay, in lower case. Dots are removed. */
export function initialsOf(name: string): string {
  return [...name.replaceAll('·', '')]
    .map((character, at) => (!at && surnames[character]) || initialOf(character))
    .join('');
}

function initialOf(character: string): string {
  if (!/\p{Script=Han}/u.test(character)) return character.toLowerCase();
  const later = [...firsts].findIndex((first) => bySound.compare(first, character) > 0);
  return letters.at(later < 0 ? -1 : Math.max(later - 1, 0))!;
}
