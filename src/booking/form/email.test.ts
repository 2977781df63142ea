/*
 * Pins down which addresses `emailProblem` accepts.
 */
import { emailProblem } from './email';

it('accepts addresses of word characters with dots between them, and an empty one unless it is required', () => {
  const good = ['lin.xz@yunling.com', 'ab@cd', 'a_1@x.cn', ''];
  const bad = ['a@yunling.com', 'ab@yunling.c', 'a-b@yunling.com', 'ab@yun-ling.com', ' ab@cd', 'a..b@cd', '林林@cd'];
  // The filter keeps addresses with a problem, so equality also proves that none of `good` has
  // one.
  expect([...good, ...bad].filter((email) => emailProblem(email))).toEqual(bad);
  expect(emailProblem('', { required: true })).toBe('请确认联系人邮箱');
});
