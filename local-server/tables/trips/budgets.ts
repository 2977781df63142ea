import { type BudgetFeedback } from '@models/trip/budget-analysis.enums';
import { type ETripType } from '@models/trip/trip.enums';
import { table } from '../../core/database';
import { type City } from '../../world/cities';
import { type Allowance } from '../travel-policies';

/** What the travel policy gives for one journey, stay or allowance of a trip, for all travellers together. */
export interface BudgetItem {
  id: string;
  /** Place of the destination in the application; the way home stands after the last one. */
  index: number;
  type: ETripType;
  tripType: ETripType;
  price: number;
  reason?: string;
  originPlace?: City;
  destination?: City;
  rawDepartPlace?: string;
  rawArrPlace?: string;
  /** 0: train, 1: flight. */
  trafficType?: number;
  /** How long the journey takes, in minutes. */
  duration?: number;
  leaveDate?: Date;
  city?: City;
  cityName?: string;
  rawCity?: string;
  /** The landmark that the travellers stay near. */
  selectAddress?: { selectName: string; latitude?: number; longitude?: number };
  checkInDate?: Date;
  checkOutDate?: Date;
  fromDate?: Date;
  endDate?: Date;
  duringDays?: number;
  /** Allowances with their amounts for all travellers and days. */
  templates?: (Allowance & { price: number })[];
  policies?: { minPriceLimit: number; maxPriceLimit: number };
}

/** What somebody thinks of a budget. */
export const budgetFeedbacks = table<BudgetFeedback & { companyId: string }>('BudgetFeedback');
