import { table } from '../core/database';

/** A token for the HTTP services, got with a login. Its `id` is the token itself. */
interface AccessToken {
  tokenId: string;
  staffId: string;
  /** The user name that the app sent. It decides nothing: automatic logins send an old one, or none. */
  name: string;
  tokenExpiredAt: Date;
  refreshExpiredAt: Date;
  refreshKey: string;
}

export const accessTokens = table<AccessToken>('AccessToken');
