import { table } from '../core/database';

/** The record's `id` is a token for the HTTP services, and `tokenId` the id of its login. */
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
