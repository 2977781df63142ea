/*
 * Checks that a surname's special reading counts only at the start: 解 gives x in 解思齐, but j in 了解.
 */
import { initialsOf } from './initials';

it.each([
  ['尤海波', 'yhb'],
  ['诸葛青云', 'zgqy'],
  ['安娜', 'an'],
  ['欧阳宗', 'oyz'],
  ['解思齐', 'xsq'],
  ['了解', 'lj'],
  ['古丽·买买提', 'glmmt'],
  ['李Anna', 'lanna'],
])('%s has the initials %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials);
});
