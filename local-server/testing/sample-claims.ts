import { EAuditStatus } from '@models/trip/invoice.enums';
import { type ETripType } from '@models/trip/trip.enums';
import { sampleId } from '../core/samples';
import { yunling } from '../samples/people';
import { sampleTrips } from '../samples/trips/trips';

/**
 * The first trip of 林晓舟 with journeys, and with invoices in this state. `detail` is the first journey, stay or
 * allowance of this type.
 */
export function sampleClaim(state: keyof typeof EAuditStatus, type: ETripType) {
  const { plan, items, invoices } = sampleTrips().find(
    ({ plan }) =>
      plan?.belongTo === sampleId('staff', yunling, '林晓舟') &&
      plan.auditStatus === EAuditStatus[state] &&
      plan.isNeedTraffic,
  )!;
  const { detail } = items.find((item) => item.detail.type === type)!;
  return { plan: plan!, detail, invoices };
}
