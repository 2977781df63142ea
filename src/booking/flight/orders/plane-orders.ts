import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { type TicketLine } from '../../core/order-info/order-info.component';
import { type OrderKind } from '../../core/order.enums';
import { type PlaneLine } from '../../core/plane-line';
import { type Spending, type Trade } from '../../core/trade';

/** The fields of a flight that all replies about orders have. */
export interface OrderedFlight {
  airlineName: string;
  flightNo: string;
  /** The names of the cities. */
  departureplace: string;
  arrivalplace: string;
  /** The names of the airports. */
  departurePlaceName?: string;
  arrivalPlaceName?: string;
  departurePlaceTerminal?: string;
  arrivalPlaceTerminal?: string;
  departureTime: Time;
  arrivalTime?: Time;
}

type CityIds = Pick<OrderTerms, 'departureplaceCode' | 'arrivalplaceCode'>;

/** The common data of all tickets of a booking. */
export interface PlaneOrderSummary extends OrderedFlight, Trade, Partial<CityIds> {
  orderId: string;
  orderStatus: number;
  /** The names of all passengers, separated by commas. */
  passengerName?: string;
  ticketPrice?: Yuan;
  oldTicketPrice?: Yuan;
  /** A `PlaneFlightDetail` as JSON text. */
  flightDetail?: string | null;
}

export interface PlaneOrderEntry {
  flightOrderDetailVm: PlaneOrderSummary;
  orderDetailVms?: (Spending & { orderId: string; passengerName?: string; cabinLevel?: string })[] | null;
}

/** Fees that aren't known yet are undefined. */
export type PlaneOrderFees = Partial<
  Record<
    'payPrice' | 'ticketPrice' | 'refundPrice' | 'tax' | 'fuel' | 'mantainace' | 'service' | 'poundage' | 'discount',
    Yuan
  >
>;

export interface TicketHolder {
  passengerName: string;
  passengerPhone: string;
  passengerCertType?: string;
  passengerCertNumber: string;
  ticketNo: string;
}

/** The common fields of an order and a booking. */
export interface OrderTerms {
  orderStatus: number;
  contactName: string;
  contactNumber: string;
  refundChangeInfo: string;
  /** The ids of the cities. */
  departureplaceCode: string;
  arrivalplaceCode: string;
  /** Empty if the order belongs to no trip. */
  tripId: string;
  tripDetailId: string;
}

type OrderLine = PlaneLine & PlaneOrderFees & CityIds;

/** The order of one passenger: a ticket, a change or a refund. */
export interface PlaneOrderDetail extends OrderedFlight, OrderTerms, TicketHolder, Omit<Spending, keyof OrderTerms> {
  orderId: string;
  orderType: OrderKind;
  bookingUserId?: string;
  airlineCode: string;
  supplierName: string;
  updateTime: Time;
  /**
   * Whether the user still has to read the result of a refund or a change (`frontType`: "return" or "change"). `result`
   * is "success" or "fail".
   */
  call?: boolean;
  frontType?: string;
  result?: string;
  changeOrReturnTrip?: (OrderedFlight & { cabinLevel?: string }) | null;
  /** The fees of this ticket, change or refund alone. The order's `payPrice` also includes earlier payments. */
  tmcFlightOrderFeeEntity: PlaneOrderFees;
  flightList: [OrderLine];
}

export type PlanePassengerOrder = TicketLine & { orderId: string; orderStatus: number };

/** The tickets of all passengers. `payPrice` is their total. */
export interface PlaneReserveDetail extends OrderLine, Pick<OrderTerms, 'orderStatus' | 'refundChangeInfo'> {
  operationTime: Time;
  contact: { name: string; phoneNumber: string };
  orderList: PlanePassengerOrder[];
}

export interface PlaneOrderHistoryItem extends OrderedFlight, Partial<CityIds>, Spending {
  orderId: string;
  orderStatus: number;
  /** The reason for a refund. */
  orderReason?: string | null;
  updateTime: Time;
}
