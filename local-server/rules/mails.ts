import { type Database } from '../core/database';
import { accounts } from '../tables/accounts';
import { mails } from '../tables/mails';
import { permit } from './permissions';

const validFor = 24 * 60 * 60 * 1000;

/** No real mail is sent: the console shows the activation link. */
export function mailActivation(db: Database, accountId: string): boolean {
  const { email } = db.table(accounts).need(accountId);
  if (!email) return false;
  const { sign, timestamp } = permit(db, 'activateEmail', accountId, validFor);
  const link = `#/login/active/${accountId}/${sign}/${timestamp}/${encodeURIComponent(email)}`;
  db.table(mails).create({ to: email, link });
  console.info(`E-mail to ${email}: ${link}`);
  return true;
}
