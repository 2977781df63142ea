import { Injectable, inject } from '@angular/core';
import { urlPath } from '@shared/url-path';
import { CFHttpService } from '../../core/http/cf-http.service';
import { type AirlineSeatClass } from './plane-replies';

/** The airlines' names for their classes of seats. The names of an airline are loaded only once, for all users. */
@Injectable({ providedIn: 'root' })
export class AirlineCacheService {
  private readonly http = inject(CFHttpService);
  private readonly airlineCache = new Map<string, AirlineSeatClass[]>();

  async getAirlineSeat(airlineCode: string): Promise<AirlineSeatClass[]> {
    const known = this.airlineCache.get(airlineCode);
    if (known) return known;
    const seatClasses = (await this.http.query(urlPath`/airlineSeat/find`, [{ airlineCode }], 'meringue')) ?? [];
    if (!Array.isArray(seatClasses)) throw new Error(`No list of seat classes for ${airlineCode}`);
    this.airlineCache.set(airlineCode, seatClasses);
    return seatClasses;
  }
}
