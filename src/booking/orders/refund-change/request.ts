/*
 * Defines what is needed to refund or change a ticket, and converts it for the places that use it.
 * The same request yields the reasons on offer, the body sent to the service, the data for the
 * success page and, for flights, the search for a replacement. The functions have no side effects
 * and don't alter the request. `tripType` tells flights from trains and decides which fields
 * exist.
 */
import { type JourneyKind } from '@shared/booking-kinds';
import { type Time } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { type BookingSearch } from '../../core/booking-search';
import { EPlaneStyleText } from '../../core/booking.enums';
import { EReserveStatus } from '../../core/order.enums';
import { type PlaneLine } from '../../core/plane-line';
import { type Passenger } from '../../core/traveller';
import { type TicketInfo } from '../ticket-status/ticket-info';

/**
 * `Detail` differs by kind: facts about the flight, or just a string for a train.
 */
interface Journey<Detail> {
  departCity: { name?: string; time: Time };
  arriveCity: { name?: string; time: Time };
  flightDetail: Detail;
}

type FlightFacts = PlaneLine['flightDetail'];

interface BookedFlight extends PlaneLine {
  /** The ids of the cities. */
  departureplaceCode: string;
  arrivalplaceCode: string;
  tax?: Yuan;
  payPrice?: Yuan;
}

interface Ticket {
  passengerCertNumber?: string;
  supplierName?: string;
  refundChangeInfo?: string;
}

interface AnyRequest {
  /** 1 for a refund, 0 for a change. */
  changeType: 0 | 1;
  orderId: string;
  contact: { name?: string; phoneNumber?: string };
  /** Always one passenger. */
  passenger: Partial<Passenger>[];
  /** Empty if the order belongs to no trip. */
  tripId: string;
  tripDetailId: string;
}

export interface PlaneRequest extends AnyRequest {
  tripType: 'plane';
  tripObj: Journey<FlightFacts>;
  flightDetail: BookedFlight;
  reserveDetail: Ticket & { airlineCode: string; ticketNo: string };
}

export interface TrainRequest extends AnyRequest {
  tripType: 'train';
  /**
   * Narrows the inherited `0 | 1`, so a change of a train ticket doesn't compile.
   */
  changeType: 1;
  /** `flightDetail` is the number of the train. */
  tripObj: Journey<string>;
  reserveDetail: Ticket & { payPrice?: Yuan };
}

/**
 * Has to contain every `JourneyKind`, or the lookup in `TicketRequest` doesn't compile.
 */
interface Requests {
  plane: PlaneRequest;
  train: TrainRequest;
}

/**
 * A union of both requests, so checking `tripType` gives access to the fields of that kind.
 */
export type TicketRequest = Requests[JourneyKind];

export interface RefundBody {
  orderNo: string;
  contact: { name: string; phone: string };
  /**
   * A list, although `refundBodyOf` puts in just the one passenger's number.
   */
  licenseNos: string[];
  tripDetailId: string;
  tripId: string;
  /** Only for flights. */
  returnReason?: string;
}

const reasons: Record<JourneyKind, readonly string[]> = {
  plane: ['个人原因（临时行程有变，选错时间等）', '不可抗力（航班变动、天气或机场状况等）'],
  train: ['计划有变不能按时出行', '选错日期、车次'],
};

export function reasonsFor({ tripType, changeType }: TicketRequest): readonly string[] {
  const usual = reasons[tripType];
  // The reason added below is for refunds of flights, which therefore offer three reasons; changes
  // and trains offer two.
  if (tripType !== 'plane' || changeType === 0) return usual;
  return [...usual, '健康原因（经医生证明不宜乘机，需提供2级甲等及以上医院证明）'];
}

/** The page shows only the shortened reason, and sends it to the supplier. */
export const shortReason = (text: string): string => (text.length < 20 ? text : `${text.slice(0, 20)}...`);

export function refundBodyOf(request: TicketRequest, reason: string): RefundBody {
  const { orderId, contact, reserveDetail, tripDetailId, tripId, tripType } = request;
  // Spreading `false` adds nothing, so the body for a train has no key `returnReason` at all.
  return {
    orderNo: orderId,
    contact: { name: contact.name ?? '', phone: contact.phoneNumber || '' },
    licenseNos: [reserveDetail.passengerCertNumber ?? ''],
    tripDetailId,
    tripId,
    ...(tripType === 'plane' && { returnReason: reason }),
  };
}

/** The data for the page that opens after the refund was accepted. */
export function refundInfoOf(request: TicketRequest): TicketInfo {
  const { tripType: orderType, reserveDetail } = request;
  // A request covers one passenger, so the number of people is fixed at 1.
  const refund = { status: EReserveStatus.RETURN, orderType, peopleNum: 1, tmc: reserveDetail.supplierName };
  if (request.tripType === 'train') {
    // The train's price lies in `reserveDetail` and serves as both single price and total: 73.5
    // paid gives 73.5 twice.
    const { payPrice } = request.reserveDetail;
    return { ...refund, price: payPrice, allPrice: payPrice };
  }
  // The total is the amount paid, not a sum of price and tax worked out here.
  const { ticketPrice, tax, payPrice } = request.flightDetail;
  return { ...refund, price: ticketPrice, tax, allPrice: payPrice };
}

/** The parameters for finding a flight that replaces the ticket's. `date` is written "YYYY-MM-DD". */
export function changeOf(request: PlaneRequest, changeReason: string, date: string) {
  // Contact, passenger and the ids of order and trip are carried over, so the new booking can
  // refer to the old ticket. A missing ticket price counts as 0.
  const { flightDetail: flight, reserveDetail, contact, tripDetailId, tripId } = request;
  const searchObj: BookingSearch = {
    date,
    departCity: { id: flight.departureplaceCode, name: flight.departureName ?? '' },
    arriveCity: { id: flight.arrivalplaceCode, name: flight.arrivalName ?? '' },
  };
  return {
    searchObj,
    airlineCode: reserveDetail.airlineCode,
    contact,
    originalId: request.orderId,
    travellerList: request.passenger,
    ticketNo: reserveDetail.ticketNo,
    isChangeTicket: true,
    tripDetailId,
    tripId,
    changeReason,
    originalTicketPrice: Number(flight.ticketPrice ?? 0),
  };
}

/** Such as "国航CA1701 I 321(中型) I 经济舱/Y". */
export function flightText(flight: FlightFacts): string {
  // The facts may be missing altogether; the parts are then undefined and the text comes out
  // empty.
  const { airlineName, flightNo, aircraft, cabinName, cabinCode } = flight ?? {};
  // The shape 'M' gives 中型; without a matching entry, the brackets are left out as well.
  const size = EPlaneStyleText[aircraft?.shape ?? ''];
  // `join` writes nothing for undefined, so skipped parts leave no gap. The separators belong to
  // the parts, and the cabin name depends on the cabin code.
  return [
    airlineName,
    flightNo,
    aircraft?.code && ` I ${aircraft.code}`,
    size && `(${size})`,
    cabinCode && ` I ${cabinName ?? ''}/${cabinCode}`,
  ].join('');
}
