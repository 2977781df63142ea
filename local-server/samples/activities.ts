/*
 * Provides one sample activity that is currently running.
 */
import { formatDate, HOME_ZONE } from '@shared/dates';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { activities } from '../tables/activities';

/**
 * Formats times as text in the home time zone.
 */
const clock = (time: Date) => formatDate(time, 'YYYY-MM-DD HH:mm:ss', HOME_ZONE);

/**
 * The negative argument puts the end 20 days ahead, so the activity stays open whenever samples
 * are built.
 */
export const activitySamples = samplesOf(activities, () => [
  {
    id: sampleId('activity', '绿色出行'),
    createdAt: daysAgo(10),
    startDate: clock(daysAgo(10)),
    endDate: clock(daysAgo(-20)),
    regulation:
      '\n1、活动期间提交出差申请并通过审批。2、在预算内预订交通和住宿，节省的差旅费将折算为帆币。3、完成行程后，帆币自动到账，可在商城兑换卡券。',
    content: '\n已撤销的行程不参与活动；帆币仅限本人使用，不可转让或折现。',
  },
]);
