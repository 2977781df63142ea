/*
 * Prepares an activity's dates and texts for display, with empty values where the regulation or
 * content is missing.
 */
import { type Activity } from '@app/services/activity.service';
import { formatDate } from '@shared/dates';

export function activityRules({ regulation, content, startDate, endDate }: Activity) {
  return {
    startTime: formatDate(startDate, 'YYYY-MM-DD'),
    endTime: formatDate(endDate, 'YYYY-MM-DD'),
    joinWay: regulation?.replace(/\s/, '').split('。') ?? [],
    attention: content?.replace(/\s/, '') ?? '',
  };
}
