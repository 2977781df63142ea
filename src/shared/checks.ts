/**
 * The functions here don't trim the text, because the form fields already remove spaces around numbers and addresses.
 */

/** A mobile number of mainland China. */
export function CheckMobile(text: string | null | undefined): boolean {
  return /^1[3-9]\d{9}$/.test(text ?? '');
}

export function CheckEmail(text: string | null | undefined): boolean {
  return /^[\w.!#$%&'*+/=?^`{|}~-]+@[a-z\d-]+(\.[a-z\d-]+)+$/i.test(text ?? '');
}

/** For new passwords, not for the login. */
export function CheckPassword(text: string | null | undefined): boolean {
  return /^[A-Za-z\d]{6,20}$/.test(text ?? '');
}

/**
 * Allows 30 characters in Latin names and in Chinese names with a dot, such as 阿依努尔·买买提, and 5 in other names. An empty
 * name is valid, but a name of spaces is not.
 */
export function CheckUsername(name: string | null | undefined): boolean {
  const text = withMiddleDots(name ?? '');
  if (text && !text.trim()) return false;
  return text.length <= (/^\s*([A-Za-z][A-Za-z\s]*|\p{Script=Han}+(·\p{Script=Han}+)+\s*)$/u.test(text) ? 30 : 5);
}

/**
 * Replaces the dots in a Chinese name by the dot that identity documents use. Keyboards offer several similar dots, but
 * the name on a ticket must match the document.
 */
export function withMiddleDots(name: string): string {
  return name.replace(/(\p{Script=Han})\s*[·•・‧．.]\s*(?=\p{Script=Han})/gu, '$1·');
}
