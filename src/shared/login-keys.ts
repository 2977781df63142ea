import { type StoredKey, storedJson, storedRecord, storedText } from './stored-key';

/** The login is only valid if all three texts are present. */
export interface AuthData {
  accountId: string;
  tokenId: string;
  /** The secret with which the app signs its requests. It is never sent. */
  token: string;
  /** Whether the user must replace the initial password before using the app. */
  is_need_change_pwd?: boolean;
}

export const storedLogin = storedRecord<Partial<AuthData>>('auth_data', 'person', 'local', 'or fail');
/** The signed-in user's staff record, as last received from the server. */
export const storedStaff = storedRecord<{ id?: string; name?: string; companyId?: string }>(
  'cur_staff',
  'company',
  'session',
);
const staffIdText = storedText('CF_CURRENT_STAFF_ID', 'device');
/**
 * Id of the staff record that the user acts as, which also determines the company. The id stays after a logout, so the
 * same user's next login returns to the same company.
 */
export const currentStaffId: StoredKey<string> = {
  ...staffIdText,
  // Also accepts an id that was stored as JSON.
  get: () => staffIdText.get()?.replace(/^"(.*)"$/, '$1'),
};
// Nothing in the app uses this yet.
export const currentStaffName = storedText('CF_CURRENT_STAFF_NAME', 'person');
/** The account last typed on the login page. */
export const lastLoginUser = storedJson<string>('last_login_user', 'device', 'local', 'or fail');
/** Identifies this installation of the app in the remote log. */
export const deviceId = storedText('uid', 'device');
