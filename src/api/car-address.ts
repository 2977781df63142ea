import { settings } from '@settings';
import { storedConfig } from './config';

const loopback = /^https?:\/\/(localhost|127\.0\.0\.1)(?=[:/]|$)/;

/** The address of the car service, derived from the stored address of the API server. */
export function carApiAddress(): string {
  const { defaultApi, atOwnOrigin } = settings.carService;
  try {
    const { api } = storedConfig.get() ?? {};
    if (typeof api !== 'string') return defaultApi;
    const address = api === '.' ? location.origin : api;
    const stays = loopback.test(address) || (atOwnOrigin && `${address}/`.startsWith(`${location.origin}/`));
    return stays ? address : address.replace(/^https?:\/\//, 'https://api.');
  } catch {
    return defaultApi;
  }
}
