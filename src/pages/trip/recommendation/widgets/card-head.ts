import { MPlaneLevel, MTrainLevel } from '@api/model/enums';
import { kindOfTraffic } from '@models/booking-kinds';
import { EStepType } from '@models/recommendation/recommendation.enums';
import { type BookingKind, type JourneyKind } from '@shared/booking-kinds';
import { type Labels } from '@shared/labels';
import { type RouteRecord } from '../solutions';

interface CardHead {
  kind: BookingKind;
  /** The cabin, the seat or the room. */
  level: string;
  /** What tells the route from others, for those who hear the screen. */
  name: string;
}

const levels: Record<JourneyKind, Labels> = { plane: MPlaneLevel, train: MTrainLevel };

/** Nothing for a route of a kind that the app has no card for. */
export function headOf(item: RouteRecord | null | undefined): CardHead | undefined {
  if (item?.type === EStepType.HOTEL) return { kind: 'hotel', level: item.route.roomType, name: item.route.name };
  if (item?.type !== EStepType.TRAFFIC) return undefined;
  const { trafficType, cabin, no: name } = item.route;
  const kind = kindOfTraffic(trafficType);
  return kind && { kind, level: levels[kind][cabin] ?? '', name };
}
