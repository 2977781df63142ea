import { type BudgetLine } from '@models/approval/trip-approve';
import { type BudgetFeedback, EFeedbackOutIdType } from '@models/trip/budget-analysis.enums';
import { type AnyTripDetail, type DetailBudget, type PriceLimits } from '@models/trip/trip-detail';
import { ETripType, isJourney } from '@models/trip/trip.enums';
import { placeCode } from '@pages/trip/blocks';
import { asRecord } from '@shared/as-record';

/** The budget for an item of a trip plan or an approval request. */
export interface ExplainedBudget extends Pick<BudgetFeedback, 'budgetId' | 'outId' | 'outIdType'> {
  type: ETripType;
  /** Two cities for a journey, one for a hotel stay. `name` is shown if `code` finds no city. */
  cities: { code?: string | null; name?: string | null }[];
  /** Whether a hotel budget equals one of the company's price limits. */
  isHotelLimit: boolean;
}

export function budgetOfDetail(detail: AnyTripDetail): ExplainedBudget {
  const { id: budgetId, price, policies } = asRecord<DetailBudget>(detail.budgetInfo) ?? {};
  let cities: ExplainedBudget['cities'] = [];
  if (detail.type === ETripType.HOTEL) cities = [{ code: detail.city, name: detail.city }];
  if (detail.type === ETripType.OUT_TRIP || detail.type === ETripType.BACK_TRIP) {
    cities = [detail.deptCity, detail.arrivalCity].map((city) => ({ code: placeCode(city) }));
  }
  const { id: outId, type } = detail;
  const isHotelLimit = type === ETripType.HOTEL && isAtLimit(price, policies);
  return { budgetId, outId, outIdType: EFeedbackOutIdType.TRIPDETAIL, type, cities, isHotelLimit };
}

export function budgetOfLine(line: BudgetLine, approveId: string): ExplainedBudget {
  const { id: budgetId, type, price, policies } = line;
  let cities: ExplainedBudget['cities'] = [];
  if (type === ETripType.HOTEL) cities = [{ name: line.cityName }];
  if (isJourney(type)) cities = [line.originPlace, line.destination].map((city) => ({ code: placeCode(city) }));
  const isHotelLimit = type === ETripType.HOTEL && isAtLimit(price, policies);
  return { budgetId, outId: approveId, outIdType: EFeedbackOutIdType.APPROVEID, type, cities, isHotelLimit };
}

/** If both limits are 0 or missing, there is no limit. */
export function isAtLimit(price: number | string | undefined, limits?: PriceLimits | null): boolean {
  const bounds = [limits?.minPriceLimit, limits?.maxPriceLimit].map(Number);
  return bounds.some(Boolean) && bounds.includes(Number(price));
}
