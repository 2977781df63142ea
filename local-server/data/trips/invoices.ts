/*
 * Holds the invoices of trip items in a table filled from the sample trips, and tells which fee an
 * item's invoice is for. The table's `started` hook draws a picture from each invoice and keeps it
 * under the invoice's file id. The fee is worked out from the trip detail alone, without the
 * table.
 */
import {
  EInvoiceFeeTypes,
  type EInvoiceSourceType,
  type EInvoiceStatus,
  type EPayType,
} from '@models/trip/invoice.enums';
import { ETripType } from '@models/trip/trip.enums';
import { table, type Database } from '../../core/database';
import { keepDrawing } from '../files';
import { drawInvoice } from './invoice-picture';
import { type TripDetail } from './plans';
import { sampleTrips } from './samples';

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
  /** Of an order that was taken over from a supplier. */
  supplierId?: string;
  orderId?: string;
  originOrderNo?: string;
}

export const tripDetailInvoices = table<TripDetailInvoice>(
  'TripDetailInvoice',
  () => sampleTrips().flatMap(({ invoices }) => invoices),
  { started: drawPictures },
);

function drawPictures(db: Database): void {
  // The file id is optional in the type but taken as set here, so sample invoices need one.
  for (const invoice of db.table(tripDetailInvoices).find())
    keepDrawing(db, invoice.pictureFileId!, drawInvoice(invoice));
}

/** The fee that an invoice of a trip detail is for, unless the traveller says otherwise. */
export function feeOf({ type, budgetInfo }: TripDetail): EInvoiceFeeTypes {
  // Stays and allowances are settled first because only journeys carry a trafficType: 1 gives a
  // plane ticket, 0 a train ticket.
  if (type === ETripType.HOTEL) return EInvoiceFeeTypes.HOTEL;
  if (type === ETripType.SUBSIDY) return EInvoiceFeeTypes.TAKE_TAXI_FEE;
  return budgetInfo.trafficType ? EInvoiceFeeTypes.PLANE_TICKET : EInvoiceFeeTypes.TRAIN_TICKET;
}
