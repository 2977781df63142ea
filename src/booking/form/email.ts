/** Stricter than the host's rule: no hyphen, and at least two characters in the last run of each side. */
const address = /^\w+(\.\w+)*\w@\w+(\.\w+)*\w$/;

/** What to tell the user about the address as typed; nothing when it will do. */
export function emailProblem(email: string, { required = false } = {}): string | undefined {
  return address.test(email) || (!email && !required) ? undefined : '请确认联系人邮箱';
}
