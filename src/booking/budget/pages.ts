import { page } from '@app/navigation';
import type { PriceBreakdown } from '../core/prices';
import type { TripReasonChoice } from './reasons/add-reason.page';
import type { PremiumChoice } from './reasons/premium-reason.page';
import type { ModalDetailParams } from './modal-detail.page';
import type { Payer, PayerChoice } from './select-department/select-department.page';
import type { BudgetParams } from './trip-budget/budget.page';

export type { Payer, PayerChoice, TripReasonChoice };

/** Open it with `{ cover: 'clear' }`: it dims the page below by itself. */
export const priceModelPage = page<PriceBreakdown>('PriceModelPage', () =>
  import('./price-model/price-model.page').then((m) => m.PriceModelPage),
);

/** It closes with true where the user wants to book in spite of the budget. */
export const budgetPage = page<BudgetParams | void, boolean>('BudgetPage', () =>
  import('./trip-budget/budget.page').then((m) => m.BudgetPage),
);
export const reserveBudgetPage = page('ReserveBudgetPage', () =>
  import('./trip-budget/reserve-budget.page').then((m) => m.ReserveBudgetPage),
);
export const modalDetailPage = page<ModalDetailParams>('ModalDetailPage', () =>
  import('./modal-detail.page').then((m) => m.ModalDetailPage),
);
export const premiumReasonPage = page<void, PremiumChoice>('PremiumReasonPage', () =>
  import('./reasons/premium-reason.page').then((m) => m.PremiumReasonPage),
);
export const addReasonPage = page<{ reasonId: string[]; writeReason: string }, TripReasonChoice>('AddReasonPage', () =>
  import('./reasons/add-reason.page').then((m) => m.AddReasonPage),
);
export const selectDepartmentPage = page<{ selectedObj?: Payer }, PayerChoice>('SelectDepartmentPage', () =>
  import('./select-department/select-department.page').then((m) => m.SelectDepartmentPage),
);
