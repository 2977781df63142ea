import { table, type Database } from '../core/database';
import { accounts } from './accounts';
import { permit } from './permissions';

/** An e-mail that would have been sent. */
interface Mail {
  to: string;
  /** The app's page that it leads to, as a fragment of the app's address. */
  link: string;
}

export const mails = table<Mail>('Mail');

const validFor = 24 * 60 * 60 * 1000;

/** Mails the link that activates an account's address, and writes it to the console for whoever tries the app. */
export function mailActivation(db: Database, accountId: string): boolean {
  const { email } = db.table(accounts).need(accountId);
  if (!email) return false;
  const { sign, timestamp } = permit(db, 'activateEmail', accountId, validFor);
  const link = `#/login/active/${accountId}/${sign}/${timestamp}/${encodeURIComponent(email)}`;
  db.table(mails).create({ to: email, link });
  console.info(`E-mail to ${email}: ${link}`);
  return true;
}
