import { type Time } from '@shared/dates';
import { type OrderOptions } from '../../core/booking-search';
import { type NightPrice } from '../../core/prices';
import { type Spending, type Trade } from '../../core/trade';

export interface HotelOrderCustomer {
  /** Empty for the contact. */
  customerId: string;
  customerName: string;
  customerPhone: string;
  /** Empty for guests. */
  customerEmail: string;
  department: '';
  certType: '';
  certNumber: '';
}

export interface HotelOrderRequest {
  hotelId: string;
  placeId: string;
  checkInDate: string;
  checkOutDate: string;
  /** One for each guest. */
  roomCount: number;
  hint: string;
  roomTypeId: string;
  roomTypeProductId: string;
  customers: HotelOrderCustomer[];
  contact: HotelOrderCustomer;
  /** Between `arrivalTime` and `lateTime` the guests arrive. */
  arrivalTime: Date;
  lateTime: Date;
  companyId: '';
  bookingUserId: '';
  supplierName: '';
  contractId: '';
  orderOptions?: OrderOptions;
  overSpendsDesc: string;
  overSpendsType: string;
  tripId: string;
  tripDetailId: string;
}

export interface HotelOrderListRequest {
  paginationOption: { nowPage: number; pageSize: number };
  sortOption: { sortField: 'bookingTime'; sortLogic: string };
  conditions: { selectTerms: string; orderStatus: number[]; orderType: string[] };
}

export interface HotelOrderList {
  resultData: HotelOrderSummary[];
  paginationOption?: { recordCount?: number };
}

/** Rooms that were booked together. */
export interface HotelOrderSummary extends Spending {
  placeId?: string;
  orderId: string;
  hotelName: string;
  checkinTime: Time;
  checkoutTime: Time;
  /** Codes of `EplaneOrderStatus`; the first is the one to show. */
  orderState: number;
  tradeId: string;
  /** Empty where there is no trade. */
  tradeStatus?: string;
  tradeEndTime?: Time;
  /** All guests in one text. */
  customerName: string;
  customers?: HotelGuestOrder[];
}

/** Each guest has an order of their own. */
interface HotelGuestOrder {
  orderId: string;
  customerName: string;
  roomProductTypeName: string;
  /** Null while it is not confirmed. */
  payPrice?: number | null;
}

export interface HotelOrderDetail extends Pick<Spending, 'orderType' | 'orderPayStatus' | 'tradeStatus'> {
  orderId: string;
  /** Of who booked. */
  bookingUserId?: string;
  placeId?: string;
  status: number;
  allowsReturn?: boolean;
  supplierName: string;
  hotelName: string;
  hotelAddress: string;
  roomProductTypeName: string;
  checkinTime: Time;
  checkoutTime: Time;
  orderConfirmDate?: Time;
  orderReturnDate?: Time;
  updateTime: Time;
  /** Null while it is not confirmed. */
  payPrice?: number | null;
  roomPrice?: number;
  refundPrice?: number | null;
  tax?: number;
  poundage?: number;
  /** The rules for cancelling, as people read them. */
  refundChangeInfo?: string;
  feeList?: NightPrice[];
  dayPrice?: NightPrice[];
  contact?: Pick<HotelOrderCustomer, 'customerName' | 'customerPhone'>;
  customers?: (Pick<HotelOrderCustomer, 'customerName'> & { customerPhone?: string })[];
  /** Empty outside a trip. */
  tripId?: string;
  tripDetailId?: string;
}

export interface HotelOrderHistoryEntry extends Trade {
  orderId: string;
  placeId?: string;
  /** It may come as a text. */
  orderState: number | string;
  hotelName: string;
  checkinTime: Time;
  checkoutTime: Time;
  updateTime: Time;
  price?: { price?: number | null } | null;
}
