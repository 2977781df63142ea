/*
 * Gives 林晓舟 an identity document and a history of reward points.
 */
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { credentials, pointChanges } from '../tables/staff-records';
import { yunling } from './people';

const traveller = sampleId('staff', yunling, '林晓舟');

export const credentialSamples = samplesOf(credentials, () => [
  { id: sampleId('credential', '林晓舟'), ownerId: traveller, type: 0, idNo: '330106199203150027' },
]);

/**
 * The 26 entries are 11 days apart, from 300 days ago to 300 - 25 × 11 = 25 days ago. Their order
 * ids run through her trips 47 to 58 and then start again, so those trips have to exist in the
 * trip samples.
 */
export const pointChangeSamples = samplesOf(pointChanges, () =>
  Array.from({ length: 26 }, (_, at) => ({
    id: sampleId('pointChange', at),
    createdAt: daysAgo(300 - at * 11),
    staffId: traveller,
    companyId: sampleId('company', yunling),
    orderId: sampleId('trip', '林晓舟', 47 + (at % 12)),
    status: 1,
    points: 8 + (at % 5),
    currentPoint: 10 * (at + 1),
    remark: '差旅节省奖励',
  })),
);
