/** Only `urlPath` creates a `UrlPath`, so all its variable parts are encoded. */
class UrlPath {
  constructor(private readonly text: string) {}

  toString(): string {
    return this.text;
  }
}
export type { UrlPath };

/**
 * Encodes each value, so no value can change the rest of the path: urlPath`/staff/${id}/search/${keyword}`. A `UrlPath`
 * is inserted as it is.
 */
export function urlPath(fixed: TemplateStringsArray, ...values: (string | number | boolean | UrlPath)[]): UrlPath {
  const encoded = values.map((value) => (value instanceof UrlPath ? value : encodeURIComponent(value)));
  const text = String.raw({ raw: fixed }, ...encoded);
  // Browsers read "." and ".." as the current and the parent folder, even if the dots are encoded.
  if (/\/\.\.?(\/|$)/.test(text.split('?')[0])) throw new URIError('输入的内容无效');
  return new UrlPath(text);
}
