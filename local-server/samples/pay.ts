/*
 * Builds the companies' money accounts, one of them inactive, which `paymentOf` in `orders.ts`
 * searches for paid orders.
 */
import { EPaymentMethod } from '../../src/pay/client/payment-method';
import { samplesOf } from '../core/database';
import { sampleId } from '../core/samples';
import { moneyAccounts } from '../tables/pay';
import { hemu, yunling } from './people';

const { CREDIT_ACCOUNT, CORP_FINANCE } = EPaymentMethod;

/**
 * Amounts are listed in yuan and stored in fen, so 3000 becomes 300000. Account names must be
 * unique, as they form the ids.
 */
export const moneyAccountSamples = samplesOf(moneyAccounts, () =>
  (
    [
      [yunling, CREDIT_ACCOUNT, '云岭智能差旅授信', 1, 500_000],
      [yunling, CORP_FINANCE, '云岭智能预存款', 1, 80_000],
      [yunling, CORP_FINANCE, '云岭智能旧预存款', 0, 0],
      [hemu, CORP_FINANCE, '禾木设计预存款', 1, 3000],
    ] as const
  ).map(([company, type, name, status, yuan]) => ({
    id: sampleId('moneyAccount', name),
    companyId: sampleId('company', company),
    ...{ type, name, status, balance: yuan * 100 },
  })),
);
