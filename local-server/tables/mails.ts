import { table } from '../core/database';

/** An e-mail that a real server would send. */
interface Mail {
  to: string;
  /** The part of the app's address from "#" on. */
  link: string;
}

export const mails = table<Mail>('Mail');
