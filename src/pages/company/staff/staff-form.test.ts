/*
 * Checks which message a form gets first, and that unchanged values are left alone.
 */
import { problemWith, emptyForm, tidied } from './staff-form';

// Each failing row mends the field that the row before it complained about, which proves the order
// name, mobile number, email. The name with six characters is refused and the one with five
// passes; an email of spaces counts as empty, which is allowed.
it.each([
  ['', '', 'x', '姓名不能为空'],
  ['欧阳予安之子', '', 'x', '姓名格式不符合要求，请重新输入'],
  ['欧阳予安之', '  ', 'x', '手机号不能为空'],
  ['Anna Smith', '1381234', 'x', '手机号格式不正确'],
  ['阮青', '135 1234 5678', 'x', '邮箱格式不正确'],
  ['阮青', '135 1234 5678', '  ', undefined],
  ['阮青', '13512345678', ' ruan@yunling.example ', undefined],
])('a form with the name %j, the number %j and the email %j gets the message %j', (name, mobile, email, complaint) => {
  expect(problemWith(tidied({ ...emptyForm(), name, mobile, email }))).toBe(complaint);
});

it('only changed values of an existing staff member are checked', () => {
  const kept = { ...emptyForm(), name: '阿卜杜热合曼', mobile: '', email: 'x' };
  expect(problemWith(kept, kept)).toBeUndefined();
  expect(problemWith({ ...kept, mobile: '1381234' }, kept)).toBe('手机号格式不正确');
  expect(problemWith(kept, { ...kept, mobile: '13512345678' })).toBe('手机号不能为空');
});
