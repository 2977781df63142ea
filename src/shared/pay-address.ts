import { storedText } from './stored-key';

const payApi = storedText('CHENGFAN_PAY_API', 'device');

/**
 * The address of a developer's test service, used in place of the usual pay service. The service receives logins and
 * payments, so only addresses in the private network 192.168.x.x are allowed.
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
