import { type EInvoiceFeeTypes, type EPayType } from '../trip/invoice.enums';

/** An order that a staff member made on a supplier's website. */
export interface SupplierOrder {
  id: string;
  /** Whether the order was already imported into a trip item. */
  isBind: boolean;
  orderType: EInvoiceFeeTypes.PLANE_TICKET | EInvoiceFeeTypes.TRAIN_TICKET | EInvoiceFeeTypes.HOTEL;
  // The misspelled names are the server's.
  starCityName?: string;
  endCityName?: string;
  /** Only for hotel orders. */
  desc?: string;
  /** Flight or train number. */
  number?: string;
  parType?: EPayType;
  /** Time of departure, or day of check-in. */
  date: Date | string;
  /** Yuan. */
  price: number;
  persons: string[];
}
