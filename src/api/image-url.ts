import { C } from './config';
import { API } from './rpc/client';

/**
 * The URL of an uploaded file. Null if the name or the server's address isn't a text. Some fields, such as avatars,
 * hold either a file name or a complete web address. With `keepWebAddress`, a web address is returned unchanged.
 */
export function getImageUrl(name: unknown, { keepWebAddress = false } = {}): string | null {
  if (typeof name !== 'string') return null;
  if (keepWebAddress && /^http/i.test(name)) return name;
  if (typeof C.api !== 'string') return null;
  return resolveRelativeUrl(`attachments/${name}`.replace(/\/{2,}/g, '/'));
}

/**
 * The URL of a path on the server in use. The path starts at the server's root, and not at the path of the remote
 * calls.
 */
export function resolveRelativeUrl(path: string): string {
  const server = new URL(API.address, document.baseURI);
  return new URL(`/${path.replace(/^\/+/, '')}`, server).href;
}
