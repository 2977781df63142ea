import { Injectable, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { CityService } from '@app/services/city.service';
import { type Place } from '@models/place/place';
import { urlPath } from '@shared/url-path';

/** Like `CityService`, with its own `cityMap`, but loads the cities by HTTP and not by a remote call. */
@Injectable({ providedIn: 'root' })
export class HttpCityService extends CityService {
  private readonly host = inject(HostApi);

  GetCityByCode(code: string): Promise<Place | null | undefined> {
    return this.host.get(urlPath`/api/v1/place/byCode/${code}`);
  }

  override async getCity(code?: string | null): Promise<Place | null | undefined> {
    return code ? this.GetCityByCode(code) : undefined;
  }
}
