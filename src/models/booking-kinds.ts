import { type BookingKind, type JourneyKind, isJourneyKind, kindWith } from '@shared/booking-kinds';
import { EAgentServiceType } from './company/agent.enums';
import { ERecommendTrafficType } from './recommendation/recommendation.enums';
import { EBudgetInfoType, ETripType, isJourney } from './trip/trip.enums';

interface KindCodes {
  /** Of a budget item, and of the search that starts on the home page. */
  budgetType: EBudgetInfoType;
  /** How a journey goes, in budgets and recommendations. */
  trafficType?: ERecommendTrafficType;
  /** What a supplier serves, here and in other countries. */
  agent: EAgentServiceType;
  agentAbroad: EAgentServiceType;
}

/** What the main server's records call the kinds of bookings. */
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

/** What an item of a trip is booked as; nothing for an allowance, or a journey that may go either way. */
export function kindOfItem(type: ETripType, trafficType: unknown): BookingKind | undefined {
  if (type === ETripType.HOTEL) return 'hotel';
  return isJourney(type) ? kindOfTraffic(trafficType) : undefined;
}
