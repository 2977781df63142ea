import { EInvoiceFeeTypes } from '@models/trip/invoice.enums';
import { ETripType } from '@models/trip/trip.enums';
import { type TripDetail } from '../../tables/trips/plans';

/** The fee that an invoice of a trip detail is for, unless the traveller says otherwise. */
export function feeOf({ type, budgetInfo }: TripDetail): EInvoiceFeeTypes {
  if (type === ETripType.HOTEL) return EInvoiceFeeTypes.HOTEL;
  if (type === ETripType.SUBSIDY) return EInvoiceFeeTypes.TAKE_TAXI_FEE;
  return budgetInfo.trafficType ? EInvoiceFeeTypes.PLANE_TICKET : EInvoiceFeeTypes.TRAIN_TICKET;
}
