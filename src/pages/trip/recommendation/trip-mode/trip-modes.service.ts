// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { getImageUrl } from '@api/image-url';
import { API } from '@api/rpc/client';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { type Place } from '@models/place/place';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType } from '@models/trip/trip.enums';
import { type Candidate, agentNames, candidateOf, filtrate } from './candidates';

/** An item of a trip. A hotel stay has no cities here. */
export interface Leg {
  detail: AnyTripDetail;
  plan: TripPlan;
  deptCityDetail?: Place | null;
  arrivalCityDetail?: Place | null;
}

/** Each page has its own instance, which remembers the suppliers. */
@Injectable()
export class TripModesService {
  private readonly models = inject(ModelsService);
  private readonly cities = inject(CityService);
  private readonly budgets = API.module('travelBudget');
  private readonly companies = API.module('company');
  /** The suppliers that have a logo, by their names. */
  private readonly agentInfoObj = new Map<string, { logo: string }>();

  async legOf(detailId: string): Promise<Leg> {
    const detail = (await this.models.tripDetail.get(detailId)) as AnyTripDetail | null;
    const plan = detail && (await this.models.tripPlan.get(detail.tripPlanId));
    if (!detail || !plan) throw ERR.DATA_NOT_EXIST();
    if (detail.type === ETripType.HOTEL) return { detail, plan };
    const { arrivalCity, deptCity } = detail as TripDetailTraffic;
    const [arrivalCityDetail, deptCityDetail] = await Promise.all([this.cityOf(arrivalCity), this.cityOf(deptCity)]);
    return { detail, plan, deptCityDetail, arrivalCityDetail };
  }

  /** Without a travel policy, returns all flights and trains that a supplier sells. */
  async candidatesFor({ detail, deptCityDetail, arrivalCityDetail }: Leg): Promise<Candidate[]> {
    if (detail.type === ETripType.HOTEL) return [];
    const { leaveDate, deptCity: originPlaceId, arrivalCity: destinationId } = detail as TripDetailTraffic;
    const policy = await (await Staff.getCurrent())?.getTravelPolicy();
    const offers = (await this.budgets.getTrafficsData({ leaveDate, originPlaceId, destinationId })) ?? [];
    const travelPolicy = policy?.id ? await this.budgets.getTripTravelPolicy(policy.id, destinationId) : undefined;
    await this.getAgentsInfo(agentNames(offers));
    const isKnown = (agent: string) => this.agentInfoObj.has(agent);
    const all = offers.map((offer) => candidateOf(offer, deptCityDetail, arrivalCityDetail, isKnown));
    return filtrate(travelPolicy ?? {}, all);
  }

  logoOf(agent: string): string | null {
    return getImageUrl(this.agentInfoObj.get(agent)?.logo);
  }

  /** If a logo is known, an earlier call with the same names has already loaded the remaining logos. */
  private async getAgentsInfo(names: readonly string[]): Promise<void> {
    for (const value of names) {
      if (this.agentInfoObj.has(value)) return;
      const supplier = await this.companies.getCommonSupplier({ value }).catch(() => null);
      if (supplier?.logo) this.agentInfoObj.set(value, { logo: supplier.logo });
    }
  }

  /**
   * Some trip items have a whole city instead of its code. Null if the request fails, because the offers don't need the
   * city.
   */
  private cityOf(city: string | { id: string } | null | undefined): Promise<Place | null | undefined> {
    return this.cities.getCity(typeof city === 'object' ? city?.id : city).catch(() => null);
  }
}
