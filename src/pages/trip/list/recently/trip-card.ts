/*
 * Turns approvals and trip plans into uniform cards and merges groups of cards into one list.
 * `cardOf` reads the differing record shapes once, so that `contactArrAndSort` needs only
 * `changedAt` and the caller's test for hidden cards. The functions keep no state, and each card
 * holds on to its source record.
 */
import { EApproveStatus } from '@models/approval/approval.enums';
import { type Approve, type ApproveData } from '@models/approval/approve';
import { DisplayItemType, EDisplayPlace } from '@models/staff/staff.enums';
import { type TripPlan } from '@models/trip/trip-plan';
import { type TripQuery } from '@models/trip/trip-query';
import { type Tag, statusTag } from '@pages/trip/blocks';
import { asRecord } from '@shared/as-record';
import { date } from '@shared/dates';

/** The next step that the trip on a card needs. */
export enum RecentlyTripType {
  WAIT_APPROVE = 0,
  WAIT_ORDER = 1,
  LATEST_TRAVELS = 2,
  UPLOAD = 3,
}

/**
 * `Record` makes the compiler demand an entry for each kind. The value ends up in the card's key,
 * so changing one would make cards that users have already hidden appear again.
 */
const displayTypes: Record<RecentlyTripType, DisplayItemType> = {
  [RecentlyTripType.WAIT_APPROVE]: DisplayItemType.MY_APPROVES,
  [RecentlyTripType.WAIT_ORDER]: DisplayItemType.WAIT_ORDER,
  [RecentlyTripType.LATEST_TRAVELS]: DisplayItemType.LATEST_TRIPS,
  [RecentlyTripType.UPLOAD]: DisplayItemType.WAIT_INVOICE,
};

const captions: Partial<Record<RecentlyTripType, string>> = {
  [RecentlyTripType.WAIT_APPROVE]: '事由：',
  [RecentlyTripType.WAIT_ORDER]: '事由：\u00a0\u00a0',
  [RecentlyTripType.UPLOAD]: '事由:\u00a0\u00a0',
};

/** A card of the trips tab. */
export interface TripCard {
  record: Approve | TripPlan;
  recentlyTripType: RecentlyTripType;
  type: DisplayItemType;
  /** The key under which the server remembers that the card is hidden. */
  key: string;
  /** When the record last changed, in milliseconds. */
  changedAt: number;
  /** With its label: "事由：展会". */
  reason: string;
  /**
   * Deduced from a missing departure city. Cards of kind `WAIT_ORDER` never count as hotel only,
   * even without that city.
   */
  isHotelOnly: boolean;
  state?: Tag;
}

export function cardOf(record: Approve | TripPlan, recentlyTripType: RecentlyTripType): TripCard {
  const type = displayTypes[recentlyTripType];
  // The query sits on the record itself or inside an approval's `data`. Either may be JSON text,
  // which `asRecord` parses, and the record's own query wins.
  const query = asRecord<TripQuery>(record.query) ?? asRecord<ApproveData>((record as Approve).data)?.query;
  // `changedAt` falls back to 0 because a NaN from an invalid date would make the comparison in
  // `contactArrAndSort` meaningless.
  return {
    record,
    recentlyTripType,
    type,
    key: `${record.id}${type}${EDisplayPlace.HOME_PAGE}`,
    changedAt: date(record.updatedAt).valueOf() || 0,
    reason: `${captions[recentlyTripType]}${query?.destinationPlacesInfo?.[0]?.reason || '无'}`,
    isHotelOnly: !record.deptCity && recentlyTripType !== RecentlyTripType.WAIT_ORDER,
    state: recentlyTripType === RecentlyTripType.WAIT_APPROVE ? stateOf(record as Approve) : undefined,
  };
}

/** The card that changed last comes first. */
export function contactArrAndSort(
  groups: readonly (readonly TripCard[] | undefined)[],
  isHidden: (card: TripCard) => boolean,
): TripCard[] {
  // `filter` returns a new array, so `sort` doesn't reorder the caller's groups. Sorting is
  // stable: cards with equal times stay in the order of their groups.
  return groups
    .flatMap((cards) => cards ?? [])
    .filter((card) => !isHidden(card))
    .sort((a, b) => b.changedAt - a.changedAt);
}

/**
 * An `oldId` marks a changed trip, which gets a tag only while it waits for approval. With `oldId`
 * and status `REJECT` the result is undefined.
 */
function stateOf({ status, oldId }: Approve): Tag | undefined {
  if (!oldId) return statusTag(status);
  return status === EApproveStatus.WAIT_APPROVE ? { text: '修改待审批', tone: 'mark' } : undefined;
}
