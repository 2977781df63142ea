import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { type TicketLine } from '../../core/order-info/order-info.component';
import { type OrderKind } from '../../core/order.enums';
import { type PlaneLine } from '../../core/plane-line';
import { type Spending, type Trade } from '../../core/trade';

/** The flight, as every reply about an order names it. */
export interface OrderedFlight {
  airlineName: string;
  flightNo: string;
  /** Cities. */
  departureplace: string;
  arrivalplace: string;
  /** Airports. */
  departurePlaceName?: string;
  arrivalPlaceName?: string;
  departurePlaceTerminal?: string;
  arrivalPlaceTerminal?: string;
  departureTime: Time;
  arrivalTime?: Time;
}

type CityIds = Pick<OrderTerms, 'departureplaceCode' | 'arrivalplaceCode'>;

/** What the tickets of one booking have in common. */
export interface PlaneOrderSummary extends OrderedFlight, Trade, Partial<CityIds> {
  orderId: string;
  orderStatus: number;
  /** The names of all passengers, with commas between. */
  passengerName?: string;
  /** The fare, and what it was before it changed. */
  ticketPrice?: Yuan;
  oldTicketPrice?: Yuan;
  /** JSON text. */
  flightDetail?: string | null;
}

export interface PlaneOrderEntry {
  flightOrderDetailVm: PlaneOrderSummary;
  orderDetailVms?: (Spending & { orderId: string; passengerName?: string; cabinLevel?: string })[] | null;
}

/** A fee that is not settled is missing. */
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

/** What an order and a booking both say. */
export interface OrderTerms {
  orderStatus: number;
  contactName: string;
  contactNumber: string;
  refundChangeInfo: string;
  /** Ids of the cities. */
  departureplaceCode: string;
  arrivalplaceCode: string;
  /** Empty outside a trip. */
  tripId: string;
  tripDetailId: string;
}

/** The flight of an order, with its money. */
type OrderLine = PlaneLine & PlaneOrderFees & CityIds;

/** The ticket of one passenger, a change of it, or its refund. */
export interface PlaneOrderDetail extends OrderedFlight, OrderTerms, TicketHolder, Omit<Spending, keyof OrderTerms> {
  orderId: string;
  orderType: OrderKind;
  /** Who booked it. */
  bookingUserId?: string;
  airlineCode: string;
  supplierName: string;
  updateTime: Time;
  /** Whether the outcome of a refund or a change waits to be read: `frontType` says of which, `result` how it ended. */
  call?: boolean;
  frontType?: string;
  result?: string;
  changeOrReturnTrip?: (OrderedFlight & { cabinLevel?: string }) | null;
  /** Of this step alone. The order's own sums, where the service names them, count what was paid before it, too. */
  tmcFlightOrderFeeEntity: PlaneOrderFees;
  flightList: [OrderLine];
}

export type PlanePassengerOrder = TicketLine & { orderId: string; orderStatus: number };

/** A booking with the tickets of all its passengers. Its `payPrice` is for all of them. */
export interface PlaneReserveDetail extends OrderLine, Pick<OrderTerms, 'orderStatus' | 'refundChangeInfo'> {
  /** When it was booked. */
  operationTime: Time;
  contact: { name: string; phoneNumber: string };
  orderList: PlanePassengerOrder[];
}

export interface PlaneOrderHistoryItem extends OrderedFlight, Partial<CityIds>, Spending {
  orderId: string;
  orderStatus: number;
  /** Of a refund. */
  orderReason?: string | null;
  updateTime: Time;
}
