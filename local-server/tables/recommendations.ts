import { type EStepType } from '@models/recommendation/recommendation.enums';
import { type JourneyOffer, type StayOffer } from '@models/recommendation/travel-route';
import { table } from '../core/database';

/** A recommended journey or hotel stay, for all travellers of a trip. */
export interface TravelRoute {
  type: EStepType;
  /** The number of the trip's journey or stay, counted from 1. */
  step: number;
  route: JourneyOffer | StayOffer;
  budgetId: string;
  approveId: string;
}

/** The recommended travel plan that the user has chosen for a trip. Other recommendations aren't stored. */
export interface TravelSolution {
  /** Ids of routes, each for a different journey or stay of the trip. */
  routes: string[];
  isAdopted: boolean;
  approveId: string;
}

/** Recommended routes, and others that the user has chosen instead. */
export const travelRoutes = table<TravelRoute>('TravelRoute', { module: 'recommendation' });

export const travelSolutions = table<TravelSolution>('TravelSolution', { module: 'recommendation' });
