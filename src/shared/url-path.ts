/**
 * A path with all variable parts encoded. Only `urlPath` creates this type, so a function that takes a `UrlPath` can't
 * get an unencoded text.
 */
class UrlPath {
  constructor(private readonly text: string) {}

  toString(): string {
    return this.text;
  }
}
export type { UrlPath };

/**
 * Builds a path, and encodes each value as one path segment or one query value, so that no value can change the rest of
 * the path: urlPath`/staff/${id}/search/${keyword}`. A `UrlPath` is inserted as it is.
 */
export function urlPath(fixed: TemplateStringsArray, ...values: (string | number | boolean | UrlPath)[]): UrlPath {
  const encoded = values.map((value) => (value instanceof UrlPath ? value : encodeURIComponent(value)));
  const text = String.raw({ raw: fixed }, ...encoded);
  // Browsers read "." and ".." as the current and the parent folder, even if the dots are encoded.
  if (/\/\.\.?(\/|$)/.test(text.split('?')[0])) throw new URIError('输入的内容无效');
  return new UrlPath(text);
}
