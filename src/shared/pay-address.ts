import { storedText } from './stored-key';

const payApi = storedText('CHENGFAN_PAY_API', 'device');

/**
 * The pay service that a developer has named in place of the usual one. It gets logins and payments, so nothing
 * counts but plain HTTP to a host 192.168.x.x.
 */
export function developersPayAddress(): string | undefined {
  try {
    const { protocol, hostname, origin, pathname } = new URL(payApi.get() ?? '');
    const isPrivate = protocol === 'http:' && /^192\.168\.\d+\.\d+$/.test(hostname);
    return isPrivate ? origin + pathname.replace(/\/$/, '') : undefined;
  } catch {
    return undefined;
  }
}
