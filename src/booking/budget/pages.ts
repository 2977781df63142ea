import { pendingPage } from '@app/navigation';
import type { PriceBreakdown } from '../core/prices';

export const priceModelPage = pendingPage<PriceBreakdown>('PriceModelPage');
export const budgetPage = pendingPage('BudgetPage');
export const reserveBudgetPage = pendingPage('ReserveBudgetPage');
export const modalDetailPage = pendingPage('ModalDetailPage');
export const premiumReasonPage = pendingPage('PremiumReasonPage');
export const addReasonPage = pendingPage('AddReasonPage');
export const selectDepartmentPage = pendingPage('SelectDepartmentPage');
