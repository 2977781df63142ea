import { type EInvoiceFeeTypes, type EPayType } from '../trip/invoice.enums';

/** An order that a staff member made at an outside supplier, as the server reads it there. */
export interface SupplierOrder {
  id: string;
  /** Already taken over into a trip detail. */
  isBind: boolean;
  orderType: EInvoiceFeeTypes.PLANE_TICKET | EInvoiceFeeTypes.TRAIN_TICKET | EInvoiceFeeTypes.HOTEL;
  // These names are the server's.
  starCityName?: string;
  endCityName?: string;
  /** Text of a hotel order. */
  desc?: string;
  /** Flight or train. */
  number?: string;
  parType?: EPayType;
  /** Departure or check-in. */
  date: Date | string;
  /** Yuan. */
  price: number;
  persons: string[];
}
