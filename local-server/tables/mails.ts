import { table } from '../core/database';

/** An e-mail that would have been sent. */
interface Mail {
  to: string;
  /** The app's page that it leads to, as a fragment of the app's address. */
  link: string;
}

export const mails = table<Mail>('Mail');
