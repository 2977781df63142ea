/**
 * The rules for what people type into forms. They take the text as it is. Blanks around a number or an address don't
 * count: the fields leave them out, so that none is checked, shown or sent.
 */

/** A mobile number of the mainland. */
export function CheckMobile(text: string | null | undefined): boolean {
  return /^1[3-9]\d{9}$/.test(text ?? '');
}

export function CheckEmail(text: string | null | undefined): boolean {
  return /^[\w.!#$%&'*+/=?^`{|}~-]+@[a-z\d-]+(\.[a-z\d-]+)+$/i.test(text ?? '');
}

/** A new password: 6 to 20 letters and digits. */
export function CheckPassword(text: string | null | undefined): boolean {
  return /^[A-Za-z\d]{6,20}$/.test(text ?? '');
}

/**
 * A person's name: Latin letters, and Chinese names in parts such as 阿依努尔·买买提, up to 30 characters, anything else up
 * to 5. An empty one passes, one of blanks not.
 */
export function CheckUsername(name: string | null | undefined): boolean {
  const text = withMiddleDots(name ?? '');
  if (text && !text.trim()) return false;
  return text.length <= (/^\s*([A-Za-z][A-Za-z\s]*|\p{Script=Han}+(·\p{Script=Han}+)+\s*)$/u.test(text) ? 30 : 5);
}

/** A name with the dots of identity documents: keyboards have several others, and tickets have to match. */
export function withMiddleDots(name: string): string {
  return name.replace(/(\p{Script=Han})\s*[·•・‧．.]\s*(?=\p{Script=Han})/gu, '$1·');
}
