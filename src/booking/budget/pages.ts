import { page } from '@app/navigation';
import type { BookingSearch } from '../core/booking-search';
import type { Named } from '../core/host-callbacks';
import type { PriceBreakdown } from '../core/prices';

/** Open this modal with `{ cover: 'clear' }` (transparent), because the modal's own content darkens the page. */
export const priceModelPage = page<PriceBreakdown>('PriceModelPage', () =>
  import('./price-model/price-model.page').then((m) => m.PriceModelPage),
);

export interface BudgetParams {
  tripId?: string;
  /** The item of the trip that the user is booking. */
  detailId?: string;
  /** Whether `payMoney` is more than the item's budget for `personNum` people. */
  isOver?: boolean;
  payMoney?: number;
  personNum?: number;
}

/** Closes with true if the user wants to book although the price is above the budget. */
export const budgetPage = page<BudgetParams | void, boolean>('BudgetPage', () =>
  import('./trip-budget/budget.page').then((m) => m.BudgetPage),
);
export const reserveBudgetPage = page('ReserveBudgetPage', () =>
  import('./trip-budget/reserve-budget.page').then((m) => m.ReserveBudgetPage),
);

export interface ModalDetailParams {
  /** 1 for a price, any other number for a flight. */
  type: number;
  priceDetail?: { title: string; priceList: { name: string; num: number }[]; passengerNum: number; totalNum: number };
  /** `service` has the details of the flight as JSON text. */
  planeDetail?: { planeDetail: unknown; place: BookingSearch; service: string };
  isChange?: boolean;
  getTicket?: boolean;
}

export const modalDetailPage = page<ModalDetailParams>('ModalDetailPage', () =>
  import('./modal-detail.page').then((m) => m.ModalDetailPage),
);

export interface PremiumChoice {
  /** The id of one of the company's reasons. Empty if the user has written a reason. */
  premiumId: string;
  premiumStr: string;
}

export const premiumReasonPage = page<void, PremiumChoice>('PremiumReasonPage', () =>
  import('./reasons/premium-reason.page').then((m) => m.PremiumReasonPage),
);

/** `name` is one of the company's reasons, `writeReason` is the user's own text. */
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
