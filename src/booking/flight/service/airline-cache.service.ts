import { Injectable, inject } from '@angular/core';
import { urlPath } from '@shared/url-path';
import { CFHttpService } from '../../core/http/cf-http.service';
import { type AirlineSeatClass } from './plane-replies';

/** What airlines call their classes of seats. Each is asked for once while the app runs, whoever is signed in. */
@Injectable({ providedIn: 'root' })
export class AirlineCacheService {
  private readonly http = inject(CFHttpService);
  private readonly airlineCache = new Map<string, AirlineSeatClass[]>();

  /** Anything but a list is a failure, and is not kept. */
  async getAirlineSeat(airlineCode: string): Promise<AirlineSeatClass[]> {
    const known = this.airlineCache.get(airlineCode);
    if (known) return known;
    const seatClasses = (await this.http.query(urlPath`/airlineSeat/find`, [{ airlineCode }], 'meringue')) ?? [];
    if (!Array.isArray(seatClasses)) throw new Error(`No list of seat classes for ${airlineCode}`);
    this.airlineCache.set(airlineCode, seatClasses);
    return seatClasses;
  }
}
