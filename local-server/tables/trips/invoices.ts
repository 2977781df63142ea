/*
 * Defines the invoices that prove the cost of one journey, stay or allowance, which `tripDetailId`
 * names, and their table in the `tripPlan` module. Only creation has an operation name set here,
 * `saveTripDetailInvoice`.
 */
import {
  type EInvoiceFeeTypes,
  type EInvoiceSourceType,
  type EInvoiceStatus,
  type EPayType,
} from '@models/trip/invoice.enums';
import { table } from '../../core/database';

export interface TripDetailInvoice {
  tripDetailId: string;
  belongTo: string;
  sourceType: EInvoiceSourceType;
  type: EInvoiceFeeTypes;
  payType: EPayType;
  invoiceDateTime: Date;
  totalMoney: number;
  remark?: string;
  status: EInvoiceStatus;
  auditRemark?: string;
  pictureFileId?: string;
  /** Only for invoices that were made from a supplier's order. */
  supplierId?: string;
  orderId?: string;
  originOrderNo?: string;
}

export const tripDetailInvoices = table<TripDetailInvoice>('TripDetailInvoice', {
  module: 'tripPlan',
  operations: { create: 'saveTripDetailInvoice' },
});
