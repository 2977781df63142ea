import { Injectable, inject } from '@angular/core';
import { urlPath } from '@shared/url-path';
import { type RidePlace } from './car-order';
import { type CarCity } from './host-config';
import { CFHttpService } from './http/cf-http.service';

@Injectable({ providedIn: 'root' })
export class PlaceService {
  private readonly http = inject(CFHttpService);

  async getAddressByKeyword(cityId: string, keyword: string): Promise<RidePlace[]> {
    const { data } = await this.http.$httpGet<RidePlace[] | null>(urlPath`/cities/search/${cityId}/${keyword}`);
    return (data ?? []).map(({ displayName, address, latitude, longitude }) => ({
      displayName,
      address: displayName,
      detailAddress: address,
      latitude,
      longitude,
    }));
  }

  async getCityByLocation(lat: number, lng: number): Promise<CarCity> {
    const { data, msg } = await this.http.$httpGet<CarCity | null>(urlPath`/cities/location/${lat}/${lng}`);
    if (!data?.id) throw new Error(msg);
    return data;
  }
}
