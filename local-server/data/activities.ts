import { formatDate, HOME_ZONE } from '@shared/dates';
import { table } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';

/** An occasion on which staff earn coins. Its dates are texts of the company's own clock. */
export interface Activity {
  startDate: string;
  endDate: string;
  /** The rules, as HTML. */
  regulation: string;
  content: string;
}

const clock = (time: Date) => formatDate(time, 'YYYY-MM-DD HH:mm:ss', HOME_ZONE);

export const activities = table<Activity>('Activity', () => [
  {
    id: sampleId('activity', '绿色出行'),
    createdAt: daysAgo(10),
    startDate: clock(daysAgo(10)),
    endDate: clock(daysAgo(-20)),
    regulation: '<p>活动期间选择火车出行，每次奖励20帆币。</p>',
    content: '<p>绿色出行，奖励帆币</p>',
  },
]);
