import { type Time } from '@shared/dates';
import { type OrderOptions } from '../../core/booking-search';
import { type NightPrice } from '../../core/prices';
import { type Spending, type Trade } from '../../core/trade';

export interface HotelOrderCustomer {
  /** Empty for the contact person. */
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
  /** The number of `customers`, because each guest gets a room. */
  roomCount: number;
  hint: string;
  roomTypeId: string;
  roomTypeProductId: string;
  customers: HotelOrderCustomer[];
  contact: HotelOrderCustomer;
  /** The guests arrive between `arrivalTime` and `lateTime`. */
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

/** One or more rooms that were booked together. */
export interface HotelOrderSummary extends Spending {
  placeId?: string;
  orderId: string;
  hotelName: string;
  checkinTime: Time;
  checkoutTime: Time;
  /** A code of `EplaneOrderStatus`, which hotels use, too. The app shows this state, not `orderStatus`. */
  orderState: number;
  tradeId: string;
  /** Empty if the order has no payment. */
  tradeStatus?: string;
  tradeEndTime?: Time;
  /** The names of all guests in one text. */
  customerName: string;
  customers?: HotelGuestOrder[];
}

interface HotelGuestOrder {
  orderId: string;
  customerName: string;
  roomProductTypeName: string;
  /** Null until the order is confirmed. */
  payPrice?: number | null;
}

export interface HotelOrderDetail extends Pick<Spending, 'orderType' | 'orderPayStatus' | 'tradeStatus'> {
  orderId: string;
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
  /** Null until the order is confirmed. */
  payPrice?: number | null;
  roomPrice?: number;
  refundPrice?: number | null;
  tax?: number;
  poundage?: number;
  /** The rules for cancelling. */
  refundChangeInfo?: string;
  feeList?: NightPrice[];
  dayPrice?: NightPrice[];
  contact?: Pick<HotelOrderCustomer, 'customerName' | 'customerPhone'>;
  customers?: (Pick<HotelOrderCustomer, 'customerName'> & { customerPhone?: string })[];
  /** Empty if the order belongs to no trip. */
  tripId?: string;
  tripDetailId?: string;
}

export interface HotelOrderHistoryEntry extends Trade {
  orderId: string;
  placeId?: string;
  /** Some replies have a numeric text. */
  orderState: number | string;
  hotelName: string;
  checkinTime: Time;
  checkoutTime: Time;
  updateTime: Time;
  price?: { price?: number | null } | null;
}
