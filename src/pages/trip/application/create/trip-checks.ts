import { ConvertTimeToDeptTz } from '@api/model/time-zone';
import { type TripDestination, type TripQuery } from '@models/trip/trip-query';
import { date } from '@shared/dates';
import { type DestinationDefine, type TripDefine, isReasonLength } from '../trip-define';
import { type Modification } from './trip-form';

/** A single destination needs no origin, because the user may only want a hotel. */
export function hasRoute({ origin, destinationList }: TripDefine): boolean {
  return destinationList.length === 1 || (!!origin && destinationList.length > 1);
}

/** Messages about why the trip can't be submitted. There are several only if several destinations have problems. */
export function problemsOf(trip: TripDefine, needsApprover: boolean): string[] {
  const { origin, goBackPlace, destinationList: stays } = trip;
  if (!trip.feeCollected) return ['请选择部门/项目'];
  if (needsApprover && !trip.approveUser) return ['请选择审批人'];
  if (!trip.newCostCenter) return ['请选择结算中心'];

  const ofStays = stays.flatMap((stay, at) => {
    const complaint = complaintOf(stay, stays[at - 1]);
    if (!complaint) return [];
    return stays.length > 1 ? `第${at + 1}个目的地：${complaint}` : complaint;
  });
  if (ofStays.length) return ofStays;

  if (origin?.id === stays[0].destinationPlace!.id) return ['出差地点和出发地不能相同'];
  if (goBackPlace?.id === stays[stays.length - 1].destinationPlace!.id) return ['最后一程出差地点和返回地不能相同'];
  return [];
}

function complaintOf(stay: DestinationDefine, previous: DestinationDefine | undefined): string | undefined {
  const { destinationPlace, beginDate, endDate, reason } = stay;
  if (!destinationPlace?.id) return '请填写出差目的地！';
  if (destinationPlace.id === previous?.destinationPlace?.id) return '不可与上一目的地相同！';
  // The two cities may be in different time zones.
  const left = previous?.endDate && ConvertTimeToDeptTz(previous.endDate, previous.destinationPlace?.timezone);
  const arrived = beginDate && ConvertTimeToDeptTz(beginDate, destinationPlace.timezone);
  if (previous && !date(arrived).isAfter(date(left))) return '出发时间不可早于上一目的地离开时间！';
  if (!date(endDate).isAfter(date(beginDate))) return '到达时间不可晚于离开时间！';
  if (!reason) return '事由不可为空';
  return isReasonLength(reason.trim()) ? undefined : '事由内容需要在10-20字内';
}

/** Only for a trip in which `problemsOf` finds no problem. */
export function tripToQuery(trip: TripDefine, modification?: Modification): TripQuery {
  const isNeedTraffic = needsTraffic(trip);
  return {
    originPlace: trip.origin?.id ?? null,
    ...(trip.round && { goBackPlace: trip.goBackPlace?.id ?? null }),
    isRoundTrip: trip.round && isNeedTraffic,
    projectName: trip.projectName,
    destinationPlacesInfo: trip.destinationList.map((stay) => toQueryItem(stay, isNeedTraffic)),
    staffList: trip.staffList,
    feeCollectedType: trip.feeCollectedType,
    feeCollected: trip.feeCollected?.id,
    newCostCenterId: trip.newCostCenter?.id,
    approveUser: trip.approveUser,
    modifiedId: modification?.approveId ?? null,
    tripPlanId: modification?.tripPlanId ?? null,
    modfiyReason: modification?.query.modifyReason ?? '',
  };
}

export const needsTraffic = ({ origin, destinationList }: TripDefine): boolean =>
  !!origin || destinationList.length > 1;

function toQueryItem(stay: DestinationDefine, isNeedTraffic: boolean): TripDestination {
  const { id, timezone } = stay.destinationPlace!;
  const leaveDate = ConvertTimeToDeptTz(stay.beginDate!, timezone);
  const goBackDate = ConvertTimeToDeptTz(stay.endDate!, timezone);
  return {
    destinationPlace: id,
    leaveDate,
    goBackDate,
    latestArrivalDateTime: leaveDate,
    earliestGoBackDateTime: goBackDate,
    isNeedTraffic,
    isNeedHotel: true,
    businessDistrict: stay.hotelPlace || stay.businessDistrict,
    hotelName: stay.hotelName,
    subsidy: stay.subsidy,
    reason: stay.reason,
    reasonTemplateId: stay.reasonTemplate ? (stay.reasonTemplate.id ?? undefined) : null,
  };
}

/** A negative price stands for a missing budget, so the total is then -1. */
export function totalOf(budgets: readonly { price: number | string }[]): number {
  const prices = budgets.map(({ price }) => Number(price));
  return prices.some((price) => price < 0) ? -1 : prices.reduce((sum, price) => sum + price, 0);
}
