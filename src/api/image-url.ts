import { C } from './config';
import { API } from './rpc/client';

/**
 * The address of an uploaded file; null when its name or the server's address is no text. Some fields, such as
 * avatars, hold either a file name or a full web address: `keepWebAddress` leaves the latter as it is.
 */
export function getImageUrl(name: unknown, { keepWebAddress = false } = {}): string | null {
  if (typeof name !== 'string') return null;
  if (keepWebAddress && /^http/i.test(name)) return name;
  if (typeof C.api !== 'string') return null;
  return resolveRelativeUrl(`attachments/${name}`.replace(/\/{2,}/g, '/'));
}

/** The address of something on the server that the app talks to, whatever path the remote calls have there. */
export function resolveRelativeUrl(path: string): string {
  const server = new URL(API.address, document.baseURI);
  return new URL(`/${path.replace(/^\/+/, '')}`, server).href;
}
