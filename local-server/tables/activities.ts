import { table } from '../core/database';

/** An occasion on which staff earn coins. Its dates are texts of the company's own clock. */
export interface Activity {
  startDate: string;
  endDate: string;
  /** How to take part, in sentences that end with a full stop. */
  regulation: string;
  content: string;
}

export const activities = table<Activity>('Activity');
