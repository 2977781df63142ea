import { MPlaneLevel, MTrainLevel } from '@api/model/enums';
import { ERecommendTrafficType, EStepType } from '@models/recommendation/recommendation.enums';
import { type RouteRecord } from '../solutions';

interface CardHead {
  icon: 'plane' | 'train' | 'hotle';
  /** The cabin, the seat or the room. */
  level: string;
  /** What tells the route from others, for those who hear the screen. */
  name: string;
}

/** Nothing for a route of a kind that the app has no card for. */
export function headOf(item: RouteRecord | null | undefined): CardHead | undefined {
  if (item?.type === EStepType.HOTEL) return { icon: 'hotle', level: item.route.roomType, name: item.route.name };
  if (item?.type !== EStepType.TRAFFIC) return undefined;
  const { trafficType, cabin, no: name } = item.route;
  if (trafficType === ERecommendTrafficType.FLIGHT) return { icon: 'plane', level: MPlaneLevel[cabin] ?? '', name };
  if (trafficType === ERecommendTrafficType.TRAIN) return { icon: 'train', level: MTrainLevel[cabin] ?? '', name };
  return undefined;
}
