import { Injectable, inject } from '@angular/core';
import { ERROR_CODE_C } from '@api/errors';
import { HostApi } from '@api/http/host-api';
import { date, now } from '@shared/dates';
import { storedText } from '@shared/stored-key';
import { urlPath } from '@shared/url-path';

/** An occasion on which the company's staff earn reward coins. */
export interface Activity {
  id: string;
  startDate: string;
  endDate: string;
  regulation?: string;
  content?: string;
}

/** "false" if there is no activity. */
export const activityId = storedText('activitId', 'company');

@Injectable({ providedIn: 'root' })
export class ActivityService {
  private readonly host = inject(HostApi);

  /** Without an id, returns all activities, the newest first. */
  async find(id = ''): Promise<Activity[]> {
    const path = urlPath`/api/v1/java/java-chengfan-activity/activity/execute/findActivity`;
    const found = await this.host.raw.query<Activity[] | ERROR_CODE_C | null>(path, { id });
    if (found && 'code' in found) throw new ERROR_CODE_C(found.code, found.msg);
    return found ?? [];
  }

  /** Undefined if the newest activity isn't running today. Its id is stored in any case. */
  async running(): Promise<Activity | undefined> {
    const [current] = await this.find();
    activityId.set(current ? current.id : 'false');
    if (!current || now().isBefore(date(current.startDate)) || now().isAfter(date(current.endDate))) return undefined;
    return current;
  }
}
