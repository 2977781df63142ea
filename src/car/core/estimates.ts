import { type EAgent, EBusinessCarType } from './car.enums';

export interface Offer {
  agent: EAgent;
  /** In yuan. */
  price: number;
  /** The provider's nearest driver: the distance in metres, and the time in minutes. */
  minDistance?: number;
  minDuration?: number;
  /** Whether the user has ticked the offer. Not sent to the service. */
  isFlag?: boolean;
}

export interface OfferGroup {
  type: EBusinessCarType;
  children: Offer[];
}

export interface Estimates {
  /** The nearest driver of all providers. Distance 0 means unknown. */
  fastDriver: { distance: number; waitTime: number };
  businessCarList: OfferGroup[];
}

export type EstimateReply = { type: EBusinessCarType; agentList?: Offer[] | null }[] | null;

const shownOrder = Object.values(EBusinessCarType);

/** Leaves out ride types without offers. Unknown types come first. */
export function estimatesOf(reply: EstimateReply): Estimates {
  const groups = (reply ?? []).flatMap(({ type, agentList }) =>
    agentList?.length ? [{ type, children: agentList }] : [],
  );
  let fastDriver = { distance: 0, waitTime: 0 };
  for (const { minDistance, minDuration } of groups.flatMap(({ children }) => children)) {
    const distance = minDistance ?? 0;
    if (!fastDriver.distance || (distance > 0 && distance < fastDriver.distance)) {
      fastDriver = { distance, waitTime: minDuration ?? 0 };
    }
  }
  groups.sort((a, b) => shownOrder.indexOf(a.type) - shownOrder.indexOf(b.type));
  return { fastDriver, businessCarList: groups };
}
