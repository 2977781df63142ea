/*
 * Looks up cities on the place server. The public methods only build a path; `ask` puts the
 * server's address in front, sends a GET and unwraps the reply with `handleNodeResponse`.
 */
import { Injectable } from '@angular/core';
import { type UrlPath, urlPath } from '@shared/url-path';
import type { CarCity } from '../../../car/core/host-config';
import { BaseService, type NodeReply } from './base.service';

@Injectable({ providedIn: 'root' })
export class PlaceService extends BaseService {
  getCitiesByLetter(letter: string, page = 1, limit = 20): Promise<CarCity[]> {
    return this.ask(urlPath`city/getCitiesByLetter?letter=${letter}&page=${page}&limit=${limit}`);
  }

  getCity(id: string): Promise<CarCity> {
    return this.ask(urlPath`city/${id}`);
  }

  getHotCities(): Promise<CarCity[]> {
    return this.ask(urlPath`city/hotCities`);
  }

  search(keyword: string): Promise<CarCity[]> {
    return this.ask(urlPath`city/search?keyword=${keyword}`);
  }

  /**
   * `T` is the caller's claim about the reply; nothing here checks it at run time.
   */
  private async ask<T>(path: UrlPath): Promise<T> {
    return this.handleNodeResponse(await this.http.get<NodeReply<T>>(`${this.getPlaceServerHost()}${path}`));
  }
}
