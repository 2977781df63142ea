/** A path whose variable parts are encoded. Only `urlPath` makes one, so a client that asks for it gets no other. */
class UrlPath {
  constructor(private readonly text: string) {}

  toString(): string {
    return this.text;
  }
}
export type { UrlPath };

/**
 * Writes a path in which no value can change what is asked for: urlPath`/staff/${id}/search/${keyword}`. Each value
 * is encoded as one segment, or one value of the query; a `UrlPath` goes in as it is.
 */
export function urlPath(fixed: TemplateStringsArray, ...values: (string | number | boolean | UrlPath)[]): UrlPath {
  const encoded = values.map((value) => (value instanceof UrlPath ? value : encodeURIComponent(value)));
  const text = String.raw({ raw: fixed }, ...encoded);
  // Browsers take these for "here" and "one up", however they are encoded.
  if (/\/\.\.?(\/|$)/.test(text.split('?')[0])) throw new URIError('输入的内容无效');
  return new UrlPath(text);
}
