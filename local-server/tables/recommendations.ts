import { type EStepType } from '@models/recommendation/recommendation.enums';
import { type JourneyOffer, type StayOffer } from '@models/recommendation/travel-route';
import { table } from '../core/database';

/** A journey or a stay for all travellers of a trip. */
export interface TravelRoute {
  type: EStepType;
  /** Place in the solution, counted from 1. */
  step: number;
  route: JourneyOffer | StayOffer;
  budgetId: string;
  approveId: string;
}

/** The routes that were adopted for a trip. What is only recommended is worked out anew each time. */
export interface TravelSolution {
  /** Ids of the routes, one for each step that was taken. */
  routes: string[];
  isAdopted: boolean;
  approveId: string;
}

/** The routes of recommended solutions, and those that the app has stored from the longer lists. */
export const travelRoutes = table<TravelRoute>('TravelRoute', { module: 'recommendation' });

export const travelSolutions = table<TravelSolution>('TravelSolution', { module: 'recommendation' });
