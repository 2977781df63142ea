/*
 * Gives the caller's company its travel policies, their limits by region, allowances and the staff
 * who have them. Policies are looked up through `ownPolicy` or `needPolicy`, which treat another
 * company's policy like a missing one. Regions aren't read from a table; their ids are worked out
 * from the company and the region's name.
 */
import { ERR } from '@api/errors';
import { RegionNames } from '@api/model/enums';
import { type Context } from '../access/context';
import { type Operations } from '../access/operations';
import { sampleId } from '../core/samples';
import { termsOf } from '../rules/travel-policies';
import { staffs } from '../tables/staffs';
import { travelPolicies } from '../tables/travel-policies';

interface OfPolicy {
  travelPolicyId: string;
}

const perPage = 10;
/**
 * These names are also the keys of the limits in `termsOf` and a part of the region ids, so a
 * renamed region would change both.
 */
const regions = ['domestic', 'abroad'] as const;
const regionId = (companyId: string, region: string) => sampleId('companyRegion', companyId, region);

/** Travel policies are sent as plain records, not as entities. Each reply has its result in `data`. */
export default {
  getTravelPolicy: (context, { id }: { id?: string }) => ({ data: ownPolicy(context, id) ?? null }),

  /** The page number `p` in the request is counted from 1, `curPage` in the reply from 0. */
  getTravelPolicies({ db, company }, { p }: { p?: number }) {
    // A missing, zero, negative or non-numeric `p` gives the first page. With `p` 3, `curPage` is
    // 2 and the offset 20; 21 policies make 3 pages.
    const curPage = Math.max(1, Math.trunc(Number(p)) || 1) - 1;
    const { rows, total } = db
      .table(travelPolicies)
      .page({ where: { companyId: company.id }, limit: perPage, offset: curPage * perPage });
    return { data: rows.map(plain), total, curPage, totalPages: Math.ceil(total / perPage) };
  },

  getCompanyRegions: ({ company: { id: companyId } }, { name }: { name?: string }) => ({
    data: regions
      .map((region) => ({ id: regionId(companyId, region), companyId, name: RegionNames[region] }))
      .filter((region) => !name || region.name === name),
  }),

  // Ids can't be turned back into names, so each region's id is worked out again and compared. An
  // unknown region id gives an empty list, an unknown policy an error.
  getTravelPolicyRegions(context, { travelPolicyId, companyRegionId }: OfPolicy & { companyRegionId: string }) {
    const { id, companyId } = needPolicy(context, travelPolicyId);
    const region = regions.find((each) => regionId(companyId, each) === companyRegionId);
    const limits = region && termsOf(context.db, id)[region];
    return { data: limits ? [{ travelPolicyId, companyRegionId, ...limits }] : [] };
  },

  getSubsidyTemplates: (context, { travelPolicyId }: OfPolicy) => ({
    data: termsOf(context.db, needPolicy(context, travelPolicyId).id).allowances,
  }),

  getStaffs: (context, { travelPolicyId }: OfPolicy) =>
    context.db.table(staffs).page({ where: { travelPolicyId: needPolicy(context, travelPolicyId).id } }),
} satisfies Operations;

/**
 * Copies the row's own fields to a new object, which leaves the entity's prototype behind.
 */
const plain = <T extends object>(row: T) => Object.fromEntries(Object.entries(row)) as T;

function ownPolicy({ db, company }: Context, id: string | undefined) {
  const policy = db.table(travelPolicies).get(id);
  return policy?.companyId === company.id ? plain(policy) : undefined;
}

/**
 * For operations that can't go on without a policy; `getTravelPolicy` uses `ownPolicy` and replies
 * with null instead.
 */
function needPolicy(context: Context, id: string) {
  const policy = ownPolicy(context, id);
  if (!policy) throw ERR.DATA_NOT_EXIST();
  return policy;
}
