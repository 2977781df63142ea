import { currentStaffId, storedLogin } from '@shared/login-keys';

/**
 * Names who acts: the stored login, as one of its staff records. Every logout, login and change of company gives
 * another name, so whoever waits for the servers can tell afterwards whether the answer is still for the same person.
 */
export function identity(staffId: string | null | undefined = currentStaffId.get()): string {
  const login = storedLogin.get();
  return [login?.accountId, login?.tokenId, staffId].join('|');
}
