import { table } from '../core/database';

/** A company's data that is printed on its invoices. */
export interface InvoiceTitle {
  companyId: string;
  name: string;
  dutyNumber: string;
  address?: string;
  tel?: string;
  bankName?: string;
  bankAccount?: string;
}

export const invoiceTitles = table<InvoiceTitle>('InvoiceTitle', { module: 'company' });
