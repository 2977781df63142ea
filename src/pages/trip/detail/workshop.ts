import { Staff } from '@models/staff/staff';
import { type TripPlan } from '@models/trip/trip-plan';
import { EPlanStatus } from '@models/trip/trip.enums';
import { asList } from '@shared/as-record';
import { line } from '@workshop/line';
import { editTripDetailPage, tripDetailPage, tripPlanProgressPage } from './pages';

const mobile = '13800000002';

/** The user's trip in this state that has the most cities. */
async function longestTrip(status: EPlanStatus): Promise<TripPlan> {
  const plans = await (await Staff.getCurrent())!.getTripPlans({ where: { status } });
  const length = (plan: TripPlan) => asList(plan.arrivalCityCodes).length;
  return [...plans].filter((plan) => !!plan).sort((a, b) => length(b) - length(a))[0];
}

async function tripToShorten() {
  const tripPlan = await longestTrip(EPlanStatus.WAIT_RESERVE);
  return { tripPlan, details: [...(await tripPlan.getTripDetails())].filter((detail) => !!detail) };
}

export const lines = [
  line('只读的行程详情', tripDetailPage, {
    params: async () => ({ id: (await longestTrip(EPlanStatus.CANCEL)).id }),
    mobile,
  }),
  line('行程进度', tripPlanProgressPage, {
    params: async () => ({ tripPlanId: (await longestTrip(EPlanStatus.COMPLETE)).id }),
    mobile,
  }),
  line('删减行程', editTripDetailPage, { params: tripToShorten, as: 'modal', mobile }),
];
