import { pendingPage } from '@app/navigation';

export const makeExpensePage = pendingPage<{ tripId: string }>('MakeExpensePage');
export const invoiceTitlePage = pendingPage('InvoiceTitlePage');
