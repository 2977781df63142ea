/*
 * Fetches travel policies and joins several answers into the shapes that the policy pages draw:
 * `PolicyRow` for the list and `PolicyStandards` for the details. Requests that don't need each
 * other's results run together, and one failure rejects the whole result. The service stores no
 * answers, so each call asks the server again.
 */
import { Injectable } from '@angular/core';
import { ERR } from '@api/errors';
import { RegionNames } from '@api/model/enums';
import { API } from '@api/rpc/client';
import { currentMember } from '@app/services/current-member';
import { type SubsidyTemplate, type TravelPolicy, type TravelPolicyRegion } from '@models/company/travel-policy';
import { asList } from '@shared/as-record';

export interface PolicyRow {
  policy: TravelPolicy;
  /** The number of staff with this policy. */
  usernum?: number;
  /**
   * Null and undefined count as no templates, and the row then shows 0.
   */
  subsidy?: SubsidyTemplate[] | null;
}

export interface PolicyStandards {
  policy: TravelPolicy;
  /**
   * Undefined if the company has no such region or the policy has no limits for it. The same goes
   * for `abroad`.
   */
  domestic?: TravelPolicyRegion;
  abroad?: TravelPolicyRegion;
  /** Undefined unless both values are set. */
  preference?: { trafficPrefer: number; hotelPrefer: number };
  subsidies: SubsidyTemplate[];
}

@Injectable({ providedIn: 'root' })
export class TravelPoliciesService {
  private readonly remote = API.module('travelPolicy');

  /** `p` counts from 1. Without `p`, loads the first page. */
  async page(p?: number): Promise<{ policies: TravelPolicy[]; hasNextPage: boolean }> {
    const { data, curPage, totalPages } = await this.remote.getTravelPolicies({
      companyId: await companyId(),
      ...(p && { p }),
    });
    // `curPage` counts from 0 here, unlike `p`. Of 3 pages, 0 and 1 have a next page, while 2
    // gives 2 < 2 and ends the list.
    return { policies: asList<TravelPolicy>(data), hasNextPage: curPage < totalPages - 1 };
  }

  async rowOf(policy: TravelPolicy): Promise<PolicyRow> {
    const query = { companyId: await companyId(), travelPolicyId: policy.id };
    // The staff request serves only for its `total`; the staff it returns aren't used.
    const [{ data: subsidy }, { total: usernum }] = await Promise.all([
      this.remote.getSubsidyTemplates(query),
      this.remote.getStaffs(query),
    ]);
    return { policy, usernum, subsidy };
  }

  async get(id: string): Promise<TravelPolicy> {
    const { data } = await this.remote.getTravelPolicy({ id, companyId: await companyId() });
    // An answer without data becomes an error here, so callers can rely on getting a policy.
    // `find` leaves that case to its caller.
    if (!data) throw ERR.DATA_NOT_EXIST();
    return { ...data, id };
  }

  /** Null or undefined if no policy has this id. */
  async find(id: string): Promise<TravelPolicy | null | undefined> {
    return (await this.remote.getTravelPolicy({ id })).data;
  }

  /** Fails if any part can't be loaded, because an incomplete policy would look as if it allowed nothing. */
  async standardsOf(policy: TravelPolicy): Promise<PolicyStandards> {
    const [levels, { data: subsidies }] = await Promise.all([
      this.levelsOf(policy),
      this.remote.getSubsidyTemplates({ travelPolicyId: policy.id }),
    ]);
    return { policy, ...levels, subsidies: subsidies ?? [] };
  }

  private async levelsOf(policy: TravelPolicy): Promise<Partial<PolicyStandards>> {
    // `Promise.all` keeps the order of the array, so the names on the left must stay in the same
    // order as the regions on the right.
    const [abroad, domestic] = await Promise.all(
      [RegionNames.abroad, RegionNames.domestic].map((name) => this.limits(policy, name)),
    );
    // A policy open abroad takes its preferences from the abroad limits alone, even if the
    // domestic ones have some.
    return { abroad, domestic, preference: preferenceOf(policy.isOpenAbroad ? abroad : domestic) };
  }

  private async limits({ id: travelPolicyId }: TravelPolicy, name: string): Promise<TravelPolicyRegion | undefined> {
    // The limits are stored under the id of the company's region, so the region must be looked up
    // by name first. Only the first match counts.
    const region = (await this.remote.getCompanyRegions({ companyId: await companyId(), name })).data?.[0];
    if (!region) return undefined;
    return (await this.remote.getTravelPolicyRegions({ travelPolicyId, companyRegionId: region.id })).data?.[0];
  }
}

const companyId = async () => (await currentMember()).company.id;

function preferenceOf({ trafficPrefer, hotelPrefer }: TravelPolicyRegion = {}): PolicyStandards['preference'] {
  // 0 is a valid value, so a plain truth test would be wrong. The pair 0 and 40 is kept, but -1
  // and 40, or null and 40, give undefined.
  const isSet = (value?: number | null): value is number => value != null && value >= 0;
  return isSet(trafficPrefer) && isSet(hotelPrefer) ? { trafficPrefer, hotelPrefer } : undefined;
}
