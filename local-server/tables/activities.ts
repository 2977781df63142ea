import { table } from '../core/database';

/** An event in which staff earn coins. Its dates are texts in the company's time zone. */
export interface Activity {
  startDate: string;
  endDate: string;
  /** How to take part. The app splits this text into a list after each full stop. */
  regulation: string;
  content: string;
}

export const activities = table<Activity>('Activity');
