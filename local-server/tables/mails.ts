import { table } from '../core/database';

/** An e-mail that a real server would send. */
interface Mail {
  to: string;
  /** The app's page to which the mail leads: the part of the address from "#" on. */
  link: string;
}

export const mails = table<Mail>('Mail');
