/**
 * Unlike the host app's rule for e-mail addresses, this rule allows no hyphens, and requires at least two characters
 * before the @ and after the last dot.
 */
const address = /^\w+(\.\w+)*\w@\w+(\.\w+)*\w$/;

export function emailProblem(email: string, { required = false } = {}): string | undefined {
  return address.test(email) || (!email && !required) ? undefined : '请确认联系人邮箱';
}
