import { table } from '../core/database';

/** A token for the HTTP services. `id` is the token itself. */
interface AccessToken {
  tokenId: string;
  staffId: string;
  /** The user name. Not checked: after an automatic login, the app sends an old name or none. */
  name: string;
  tokenExpiredAt: Date;
  refreshExpiredAt: Date;
  refreshKey: string;
}

export const accessTokens = table<AccessToken>('AccessToken');
