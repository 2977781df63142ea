import { type BookingKind, type JourneyKind, isJourneyKind, kindWith } from '@shared/booking-kinds';
import { EAgentServiceType } from './company/agent.enums';
import { ERecommendTrafficType } from './recommendation/recommendation.enums';
import { EBudgetInfoType, ETripType, isJourney } from './trip/trip.enums';

interface KindCodes {
  /** The kind's number in budgets, and in searches on the home page. */
  budgetType: EBudgetInfoType;
  /** The means of transport in budgets and recommendations. Undefined for hotels. */
  trafficType?: ERecommendTrafficType;
  /** The supplier's service for bookings in China. `agentAbroad` is for other countries. */
  agent: EAgentServiceType;
  agentAbroad: EAgentServiceType;
}

/** The main server's codes. */
export const kindCodes: Readonly<Record<BookingKind, KindCodes>> = {
  plane: {
    budgetType: EBudgetInfoType.FLIGHT,
    trafficType: ERecommendTrafficType.FLIGHT,
    agent: EAgentServiceType.FLIGHT,
    agentAbroad: EAgentServiceType.FLIGHT_ABROAD,
  },
  train: {
    budgetType: EBudgetInfoType.TRAIN,
    trafficType: ERecommendTrafficType.TRAIN,
    agent: EAgentServiceType.TRAIN,
    agentAbroad: EAgentServiceType.TRAIN_ABROAD,
  },
  hotel: {
    budgetType: EBudgetInfoType.HOTEL,
    agent: EAgentServiceType.HOTEL_PREPAY,
    agentAbroad: EAgentServiceType.HOTEL_ABROAD,
  },
};

export function kindOfTraffic(trafficType: unknown): JourneyKind | undefined {
  const kind = kindWith(kindCodes, 'trafficType', trafficType);
  return kind && isJourneyKind(kind) ? kind : undefined;
}

/** Undefined for an allowance or a special approval, and for a journey whose means of transport is still open. */
export function kindOfItem(type: ETripType, trafficType: unknown): BookingKind | undefined {
  if (type === ETripType.HOTEL) return 'hotel';
  return isJourney(type) ? kindOfTraffic(trafficType) : undefined;
}
