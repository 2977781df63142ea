import { type StoredKey, storedJson, storedRecord, storedText } from './stored-key';

/** The stored login. It is only valid if all three texts are present. */
export interface AuthData {
  accountId: string;
  tokenId: string;
  /** The secret of the login. It is never sent. The app signs its requests with the secret instead. */
  token: string;
  /** Whether the user has to replace the initial password before using the app. */
  is_need_change_pwd?: boolean;
}

export const storedLogin = storedRecord<Partial<AuthData>>('auth_data', 'person', 'local', 'or fail');
/** The staff record of the signed-in user, as last received from the server. */
export const storedStaff = storedRecord<{ id?: string; name?: string; companyId?: string }>(
  'cur_staff',
  'company',
  'session',
);
const staffIdText = storedText('CF_CURRENT_STAFF_ID', 'device');
/**
 * Id of the staff record that the user acts as, which also determines the company. The id is kept after a logout, so
 * that the next login returns to the same company.
 */
export const currentStaffId: StoredKey<string> = {
  ...staffIdText,
  // The id is stored as plain text. An id that was stored as JSON is accepted, too.
  get: () => staffIdText.get()?.replace(/^"(.*)"$/, '$1'),
};
// Nothing in the app uses this yet.
export const currentStaffName = storedText('CF_CURRENT_STAFF_NAME', 'person');
/** The account that was last typed on the login page. */
export const lastLoginUser = storedJson<string>('last_login_user', 'device', 'local', 'or fail');
/** Identifies this installation of the app in the remote log. */
export const deviceId = storedText('uid', 'device');
