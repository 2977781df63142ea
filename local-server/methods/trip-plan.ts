import { EModifyStatus } from '@api/model/enums';
import { ERR } from '@api/errors';
import { type Methods } from '../access/operations';
import { tripDetailInvoices } from '../tables/trips/invoices';
import { tripDetails, type TripPlan, tripPlans } from '../tables/trips/plans';

export default {
  /** Only stores the traveller's reason for modifying the trip. */
  modifyTripPlan({ db, staff }, { id, belongTo, query, modifyStatus }, { modifyReason }: { modifyReason?: string }) {
    if (belongTo !== staff.id) throw ERR.FORBIDDEN();
    if (modifyStatus !== EModifyStatus.NORMAL) throw ERR.TRIP_PLAN_STATUS_ERR();
    return db.table(tripPlans).update(id, { query: { ...query, modifyReason } });
  },

  getTripInvoices({ db }, { id: tripPlanId }) {
    const details = db.table(tripDetails).find({ where: { tripPlanId } });
    return db.table(tripDetailInvoices).find({ where: { tripDetailId: details.map(({ id }) => id) } });
  },
} satisfies Methods<TripPlan>;
