import { type BudgetFeedback } from '@models/trip/budget-analysis.enums';
import { type ETripType } from '@models/trip/trip.enums';
import { table } from '../../core/database';
import { type City } from '../../world/cities';
import { type Allowance } from '../travel-policies';

/** The budget for one journey, stay or allowance of a trip, for all travellers together. */
export interface BudgetItem {
  id: string;
  /** The destination's index in the trip application. The journey home has the last destination's index plus 1. */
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
  /** In minutes. */
  duration?: number;
  leaveDate?: Date;
  city?: City;
  cityName?: string;
  rawCity?: string;
  /** The landmark near which the travellers want to stay. */
  selectAddress?: { selectName: string; latitude?: number; longitude?: number };
  checkInDate?: Date;
  checkOutDate?: Date;
  fromDate?: Date;
  endDate?: Date;
  duringDays?: number;
  /** The allowances, with their amounts for all travellers and days. */
  templates?: (Allowance & { price: number })[];
  policies?: { minPriceLimit: number; maxPriceLimit: number };
}

export const budgetFeedbacks = table<BudgetFeedback & { companyId: string }>('BudgetFeedback');
