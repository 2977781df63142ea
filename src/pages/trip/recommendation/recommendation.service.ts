import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { HostApi, type Reply, dataOf } from '@api/http/host-api';
import { CityService } from '@app/services/city.service';
import { CommonDataService } from '@app/services/common-data.service';
import { ModelsService } from '@models/models.service';
import { type TripPlan } from '@models/trip/trip-plan';
import { recordOf } from '@shared/package-client';
import { urlPath } from '@shared/url-path';
import { type RouteRecord, type Solution, citiesOf } from './solutions';

const base = urlPath`/api/v1/recommend`;

const limit = 20;

/** Throws if the server has refused. */
const listIn = <T>(reply: Reply<T[]> | null): T[] => dataOf(reply) ?? [];

/** Loads recommendations and all cities in them, so `CityService` knows these cities. */
@Injectable({ providedIn: 'root' })
export class RecommendationService {
  private readonly host = inject(HostApi).raw;
  private readonly models = inject(ModelsService);
  private readonly commonData = inject(CommonDataService);
  private readonly cities = inject(CityService);

  async getTripPlan(tripId: string): Promise<TripPlan> {
    const plan = await this.models.tripPlan.get(tripId);
    if (!plan) throw ERR.DATA_NOT_EXIST();
    return plan;
  }

  async autoRecommend(tripId: string): Promise<Solution[]> {
    await this.commonData.getToken();
    const reply = listIn(await this.host.get<Reply<Solution[]>>(urlPath`${base}/autoRecommend/${tripId}`));
    const solutions = reply.filter((solution) => solution?.routes);
    await this.withCities(solutions.flatMap(({ routes }) => routes));
    return solutions;
  }

  /** The accepted journeys and hotels, sorted by step. */
  async getAdoptedSolution(tripId: string): Promise<RouteRecord[]> {
    const [adopted] = listIn(await this.host.get<Reply<Solution[]>>(urlPath`${base}/getAdoptedSolution/${tripId}`));
    return (await this.withCities(adopted?.routes ?? [])).sort((a, b) => a.step - b.step);
  }

  /** The best offers for one journey or hotel stay (`step`). */
  async getRecommendationRoutes(recommendId: string, step: number): Promise<RouteRecord[]> {
    const path = urlPath`${base}/getRecommendationRoutes/${recommendId}`;
    return this.withCities(listIn(await this.host.query<Reply<RouteRecord[]> | null>(path, { step })));
  }

  /** A page of all offers for a journey or hotel stay. `offset` counts pages from 0. */
  async changeRouteList(
    tripPlanId: string,
    { budgetId, step, type }: RouteRecord,
    offset: number,
  ): Promise<RouteRecord[]> {
    const body = { id: budgetId, step, type, tripPlanId, limit, offset };
    return this.withCities(listIn(await this.host.query<Reply<RouteRecord[]>>(urlPath`${base}/changeRouteList`, body)));
  }

  /** Returns whether the server has accepted the order. */
  async confirmSolution(tripPlanId: string, routes: string[]): Promise<boolean> {
    const reply = await this.host.post<Reply | null>(urlPath`${base}/confirmSolution`, { tripPlanId, routes });
    return recordOf(reply).code === 0;
  }

  private async withCities(routes: Solution['routes']): Promise<RouteRecord[]> {
    const present = routes.filter((route) => !!route);
    await this.cities.prepare(present.flatMap(citiesOf));
    return present;
  }
}
