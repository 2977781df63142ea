/*
 * Supplies a workshop entry that opens the trip form for changing a trip already under way. It
 * takes a reserved round trip from the current user's plans and replaces its stays, so the sample
 * data must contain such a plan.
 */
import { Staff } from '@models/staff/staff';
import { type TripQuery } from '@models/trip/trip-query';
import { EPlanStatus } from '@models/trip/trip.enums';
import { asRecord } from '@shared/as-record';
import { daysFromToday } from '@shared/dates';
import { line } from '@workshop/line';
import { type CreateParams, createPage } from './pages';

/** An approved trip between its first and its second stay. The sample data has no such trip. */
async function tripOnTheWay(): Promise<CreateParams> {
  const staff = await Staff.getCurrent();
  const [plan] = await staff!.getTripPlans({ where: { status: EPlanStatus.RESERVED, isRoundTrip: true } });
  const query = asRecord<TripQuery>(plan!.query)!;
  const stay = (destinationPlace: string, day: number) => ({
    ...query.destinationPlacesInfo[0],
    destinationPlace,
    leaveDate: daysFromToday(day, 18).toDate(),
    goBackDate: daysFromToday(day + 1, 9).toDate(),
  });
  const [beijing, chengdu] = ['2038349', '1815285'];
  // The first stay ended yesterday at 9:00 and the second begins tomorrow at 18:00, so today
  // always falls between them.
  const destinationPlacesInfo = [stay(beijing, -2), stay(chengdu, 1)];
  return {
    query: { ...query, destinationPlacesInfo, modifyReason: '客户调整了会议时间' },
    tripPlanId: plan!.id,
    approveId: plan!.approveId ?? undefined,
  };
}

/**
 * `tripOnTheWay` is passed as a function, not called here.
 */
export const lines = [line('修改进行中的行程', createPage, { params: tripOnTheWay, mobile: '13800000002' })];
