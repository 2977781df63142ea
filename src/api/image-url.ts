import { C } from './config';
import { API } from './rpc/client';

/**
 * The URL of an uploaded file. Null if the name or the server's address isn't a text. `keepWebAddress` is for fields
 * such as avatars, which may hold a complete web address instead of a name.
 */
export function getImageUrl(name: unknown, { keepWebAddress = false } = {}): string | null {
  if (typeof name !== 'string') return null;
  if (keepWebAddress && /^http/i.test(name)) return name;
  if (typeof C.api !== 'string') return null;
  return resolveRelativeUrl(`attachments/${name}`.replace(/\/{2,}/g, '/'));
}

/** The URL of a path that starts at the server's root, not at the path for remote calls. */
export function resolveRelativeUrl(path: string): string {
  const server = new URL(API.address, document.baseURI);
  return new URL(`/${path.replace(/^\/+/, '')}`, server).href;
}
