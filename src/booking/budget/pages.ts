import { page } from '@app/navigation';
import type { BookingSearch } from '../core/booking-search';
import type { Named } from '../core/host-callbacks';
import type { PriceBreakdown } from '../core/prices';

/** Open it with `{ cover: 'clear' }`: it dims the page below by itself. */
export const priceModelPage = page<PriceBreakdown>('PriceModelPage', () =>
  import('./price-model/price-model.page').then((m) => m.PriceModelPage),
);

export interface BudgetParams {
  tripId?: string;
  /** The trip's item that is being booked. */
  detailId?: string;
  /** The opener has found that `payMoney` is more than the item's budget for so many people. */
  isOver?: boolean;
  payMoney?: number;
  /** For how many people `payMoney` is. */
  personNum?: number;
}

/** It closes with true where the user wants to book in spite of the budget. */
export const budgetPage = page<BudgetParams | void, boolean>('BudgetPage', () =>
  import('./trip-budget/budget.page').then((m) => m.BudgetPage),
);
export const reserveBudgetPage = page('ReserveBudgetPage', () =>
  import('./trip-budget/reserve-budget.page').then((m) => m.ReserveBudgetPage),
);

export interface ModalDetailParams {
  /** 1 for a price, anything else for a flight. */
  type: number;
  priceDetail?: { title: string; priceList: { name: string; num: number }[]; passengerNum: number; totalNum: number };
  /** `service` holds the flight's details as JSON text. */
  planeDetail?: { planeDetail: unknown; place: BookingSearch; service: string };
  isChange?: boolean;
  getTicket?: boolean;
}

export const modalDetailPage = page<ModalDetailParams>('ModalDetailPage', () =>
  import('./modal-detail.page').then((m) => m.ModalDetailPage),
);

export interface PremiumChoice {
  /** Of one of the company's reasons; empty where the user wrote one. */
  premiumId: string;
  premiumStr: string;
}

export const premiumReasonPage = page<void, PremiumChoice>('PremiumReasonPage', () =>
  import('./reasons/premium-reason.page').then((m) => m.PremiumReasonPage),
);

/** One of the company's kinds of reason, with what the user wrote for it. */
export interface TripReasonChoice {
  id: string;
  name: string;
  writeReason: string;
}

export const addReasonPage = page<{ reasonId: string[]; writeReason: string }, TripReasonChoice>('AddReasonPage', () =>
  import('./reasons/add-reason.page').then((m) => m.AddReasonPage),
);

/** A department or a project. */
export type Payer = Named;

export interface PayerChoice {
  data: Payer;
  type: 'DEPARTMENT' | 'PROJECT';
}

export const selectDepartmentPage = page<{ selectedObj?: Payer }, PayerChoice>('SelectDepartmentPage', () =>
  import('./select-department/select-department.page').then((m) => m.SelectDepartmentPage),
);
