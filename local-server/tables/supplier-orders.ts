import { type EInvoiceFeeTypes, type EPayType } from '@models/trip/invoice.enums';
import { table } from '../core/database';

/** An order that a staff member made at an outside supplier. The app expects the misspelled names. */
interface SupplierOrder {
  staffId: string;
  supplierId: string;
  orderNo: string;
  orderType: EInvoiceFeeTypes;
  starCityName?: string;
  endCityName?: string;
  desc?: string;
  number?: string;
  parType: EPayType;
  date: Date;
  price: number;
  persons: string[];
}

export const supplierOrders = table<SupplierOrder>('SupplierOrder');
