/*
 * Lists pay pages with sample parameters: the accounts as a modal sheet, the result page after a
 * failure, and the placeholder page.
 */
import { line } from '@workshop/line';
import { EPaymentMethod } from './client/payment-method';
import { accountsSheet, payAccountsPage, paymentPage, payResultPage } from './pages';

/**
 * Accounts 2 and 3 share a type, so only the id tells them apart. `isUsable` rejects account 3.
 */
const accounts = [
  { id: '1', type: EPaymentMethod.CREDIT_ACCOUNT, name: '差旅授信', status: 1 },
  { id: '2', type: EPaymentMethod.CORP_FINANCE, name: '预存款', status: 1 },
  { id: '3', type: EPaymentMethod.CORP_FINANCE, name: '旧预存款', status: 0 },
  { id: '4', type: EPaymentMethod.CORP_CFCOIN, name: '企业帆币', status: 1 },
];

export const lines = [
  line('企业支付方式', payAccountsPage, {
    as: 'modal',
    modal: accountsSheet(accounts.length),
    params: () => ({ accounts, currentAccount: accounts[1] }),
  }),
  line('支付失败', payResultPage, { params: () => ({ orderType: 'plane', status: 'fail', orderNo: '' }) }),
  line('支付占位页', paymentPage),
];
