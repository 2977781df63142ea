import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { ERROR_CODE_C } from '@api/errors';
import { API } from '@api/rpc/client';
import { date, now } from '@shared/dates';
import { firstValueFrom } from 'rxjs';

/** An occasion on which the company's staff earn coins. */
export interface Activity {
  id: string;
  startDate: string;
  endDate: string;
  regulation?: string;
  content?: string;
}

/** Finds the activities that a company rewards with coins. */
@Injectable({ providedIn: 'root' })
export class ActivityService {
  private readonly http = inject(HttpClient);

  /** All of them without an id, the current one first. */
  async find(id = ''): Promise<Activity[]> {
    const base = `${API.I.path.replace(/\/API$/, '')}/api/v1/java/java-chengfan-activity`;
    const found = await firstValueFrom(
      this.http.post<Activity[] | ERROR_CODE_C | null>(`${base}/activity/execute/findActivity`, { id }),
    );
    if (found && 'code' in found) throw new ERROR_CODE_C(found.code, found.msg);
    return found ?? [];
  }

  /** Notes the current activity under the key "activitId", or "false" there. Gives it if it is running today. */
  async running(): Promise<Activity | undefined> {
    const [current] = await this.find();
    localStorage.setItem('activitId', current ? current.id : 'false');
    if (!current || now().isBefore(date(current.startDate)) || now().isAfter(date(current.endDate))) return undefined;
    return current;
  }
}
