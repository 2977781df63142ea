/*
 * Makes two ride policies, of which the first gets status 1 and the second 0, and assigns them to
 * staff by name.
 */
import { samplesOf } from '../core/database';
import { sampleId } from '../core/samples';
import { ridePolicies } from '../tables/ride-policies';
import { yunling } from './people';

/**
 * The names are part of the ids, so the table below has to spell them the same way.
 */
export const ridePolicySamples = samplesOf(ridePolicies, () =>
  ['市内用车', '夜间用车'].map((name, at) => ({
    id: sampleId('ridePolicy', name),
    companyId: sampleId('company', yunling),
    name,
    status: at === 0 ? 1 : 0,
  })),
);

/** Staff who aren't in this list can't order cars. */
export const ridePolicyOf: Record<string, string | undefined> = {
  林晓舟: sampleId('ridePolicy', '市内用车'),
  何欣悦: sampleId('ridePolicy', '市内用车'),
  周明轩: sampleId('ridePolicy', '夜间用车'),
};
