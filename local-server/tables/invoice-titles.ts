import { table } from '../core/database';

/** What is printed on invoices for a company. */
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
