/*
 * Gives a manager the company's travellers of one day, grouped by city. The query picks the trips
 * by their start and end, `recordsOf` turns each trip into one record per person, and the handler
 * groups the records and counts the people.
 */
import { ERR } from '@api/errors';
import { EModifyStatus } from '@api/model/enums';
import { EPlanStatus } from '@models/trip/trip.enums';
import { type Routes } from '../../access/operations';
import { timeOf } from '../../core/query';
import { type HttpRequest } from '../../core/router';
import { chinaTime } from '../../core/samples';
import { type TripPlan, tripPlans } from '../../tables/trips/plans';

/**
 * The Swedish format writes a day as YYYY-MM-DD, and the fixed zone makes it independent of the
 * machine's own.
 */
const days = new Intl.DateTimeFormat('sv-SE', { timeZone: 'Asia/Shanghai' });

export default {
  /** The people who travel today or leave tomorrow, by the city where they are on that day. */
  'POST /api/v1/tripstatistics/today'(
    { db, manager },
    { body }: HttpRequest<{ id: string; type: string } | undefined>,
  ) {
    if (body?.id !== manager.companyId) throw ERR.FORBIDDEN();
    const isToday = body.type === 'TODAY';
    // For today, trips already under way count, because only their start must lie before `until`.
    // For tomorrow, the start must also not lie before `from`.
    const [from, until] = isToday ? [chinaTime(0), chinaTime(1)] : [chinaTime(1), chinaTime(2)];
    const plans = db.table(tripPlans).find({
      where: {
        companyId: manager.companyId,
        status: [EPlanStatus.WAIT_RESERVE, EPlanStatus.RESERVED],
        modifyStatus: { $ne: EModifyStatus.MODIFIED },
        startAt: isToday ? { $lt: until } : { $gte: from, $lt: until },
        backAt: { $gte: from },
      },
    });
    const records = plans.flatMap((plan) => recordsOf(plan, until));
    const detail: Record<string, object[]> = {};
    for (const record of records) (detail[record.cityId] ??= []).push(record);
    // Someone on two matching trips has two records in `detail` but counts once in `total`.
    return { total: new Set(records.map(({ staffId }) => staffId)).size, detail };
  },
} satisfies Routes;

/** A record for the traveller and for each companion, with the last city that the trip reaches before `until`. */
function recordsOf({ query, belongTo, staffList, startAt, backAt }: TripPlan, until: Date) {
  const stays = query.destinationPlacesInfo;
  // With arrivals on the 3rd and the 5th and `until` at the start of the 5th, this takes the first
  // stay. It relies on the order of the list, without sorting by time. Before the first arrival,
  // the first stay is used.
  const stay = stays.filter((each) => timeOf(each.latestArrivalDateTime) < until.getTime()).at(-1) ?? stays[0];
  // If `belongTo` doesn't travel along, the first of the staff takes the role of the traveller.
  const traveller = staffList.includes(belongTo) ? belongTo : staffList[0];
  const accompanyList = staffList.filter((id) => id !== traveller);
  return [traveller, ...accompanyList].map((staffId) => ({
    staffId,
    accompanyList,
    cityId: stay.destinationPlace,
    placeList: [query.originPlace ?? [], stays.map((each) => each.destinationPlace)].flat(),
    startAt: days.format(startAt),
    endAt: days.format(backAt),
    reason: stay.reason ?? '',
  }));
}
