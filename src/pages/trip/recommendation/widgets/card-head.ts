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
  /** The name of the flight, train or hotel for screen readers. */
  name: string;
}

const levels: Record<JourneyKind, Labels> = { plane: MPlaneLevel, train: MTrainLevel };

/** Undefined if the app doesn't know this kind of offer. */
export function headOf(item: RouteRecord | null | undefined): CardHead | undefined {
  if (item?.type === EStepType.HOTEL) return { kind: 'hotel', level: item.route.roomType, name: item.route.name };
  if (item?.type !== EStepType.TRAFFIC) return undefined;
  const { trafficType, cabin, no: name } = item.route;
  const kind = kindOfTraffic(trafficType);
  return kind && { kind, level: levels[kind][cabin] ?? '', name };
}
