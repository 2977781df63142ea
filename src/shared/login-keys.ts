import { type StoredKey, storedJson, storedRecord, storedText } from './stored-key';

/** The stored login. It counts as present only when all three texts are there. */
export interface AuthData {
  accountId: string;
  tokenId: string;
  /** The login's secret. It never travels; signatures prove that the app has it. */
  token: string;
  /** The person has to replace the first password before using the app. */
  is_need_change_pwd?: boolean;
}

export const storedLogin = storedRecord<Partial<AuthData>>('auth_data', 'person', 'local', 'or fail');
/** The staff record of whoever is signed in, as it was when the app last asked. */
export const storedStaff = storedRecord<{ id?: string; name?: string; companyId?: string }>(
  'cur_staff',
  'company',
  'session',
);
const staffIdText = storedText('CF_CURRENT_STAFF_ID', 'device');
/** The staff record that the user acts as. It outlives a logout, so that the next login returns to its company. */
export const currentStaffId: StoredKey<string> = {
  ...staffIdText,
  // It is written bare, but an id that was stored as JSON counts too.
  get: () => staffIdText.get()?.replace(/^"(.*)"$/, '$1'),
};
// Nothing in the app uses this yet.
export const currentStaffName = storedText('CF_CURRENT_STAFF_NAME', 'person');
/** What was last typed as the account on the login page. */
export const lastLoginUser = storedJson<string>('last_login_user', 'device', 'local', 'or fail');
/** Names this installation in the remote log. */
export const deviceId = storedText('uid', 'device');
