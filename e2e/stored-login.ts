import { type LocalServer } from '../local-server/server';

/** The browser's `localStorage` after a sample user has logged in. */
export function storedLogin(server: LocalServer, mobile: string): Record<string, string> {
  const { auth, staffId } = server.signIn(mobile);
  return { auth_data: JSON.stringify(auth), CF_CURRENT_STAFF_ID: staffId, last_login_user: `"${mobile}"` };
}
