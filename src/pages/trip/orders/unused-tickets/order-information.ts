// Nothing in the app uses this yet.
import { asList } from '@shared/as-record';
import { type Labels } from '@shared/labels';
import { pick } from '@shared/pick';
import { type PriceDetail } from '../dialogs/price-blocks';
import { type JourneyRecord, getDueTime } from '../dialogs/trip-line';

/** Suppliers spell these keys differently. */
interface SentPassenger {
  passengerName?: string;
  PassengerName?: string;
  certificateID?: string;
  CertificateID?: string;
  Mobile?: string;
  passengerCode?: string;
}

interface Contact {
  contactName: string;
  mobile: string;
}

interface Segment {
  airlineCode: string;
  airlineName: string;
  flightNo: string;
  planeType: string;
  cabin: number;
  departureDate: string;
  departureTime: string;
  arrivalDate: string;
  arrivalTime: string;
  /** Airports. */
  originName: string;
  destinationName: string;
  origincityName: string;
  destinationCityName: string;
  depTerminal: string;
  arrTerminal: string;
  /** City, arrival and departure of a stopover, separated by "|". */
  stopItem?: string;
}

/**
 * The server's answer for one order. `informationOf` turns it into the flatter form that the page
 * keeps.
 */
export interface OrderInfoReply {
  id: string;
  stateText: string;
  payOrderNo?: string;
  refundChangeInfo?: string;
  returnStatus?: unknown;
  agentType?: string;
  isFullPrice?: boolean;
  supplier?: string;
  /** JSON text, or empty. */
  tickets?: string;
  flightOrderPriceVM: { sumPrice: number; ticketPrice: number; servicePrice: number; tax: number; passengers: number };
  data: { contactInfo: Contact; passengerList: SentPassenger[]; segmentList: Segment[] };
}

/**
 * A contact or passenger after the different spellings have been merged. `ticketNo` is undefined
 * if no ticket matches the person's document.
 */
export interface Person {
  name?: string;
  /** The number of an identity document. Empty for a contact who doesn't fly. */
  identifyCode?: string;
  mobile?: string;
  ticketNo?: string;
}

/**
 * Maps a segment's `cabin` number to its name, for example 3 to 头等舱. A number outside the table
 * gives undefined.
 */
const cabinName: Labels = { 1: '经济舱', 2: '商务舱', 3: '头等舱', 4: '豪华经济舱' };

/** The server needs this code with the order number: 2 for a booking, 0 for a change, 1 for a refund. */
export const kindOf = (orderNo: string): number => (orderNo.includes('TB') ? 2 : orderNo.includes('TC') ? 0 : 1);

/**
 * Follows from the function's result, so a field added there also appears in this type.
 */
export type OrderInformation = ReturnType<typeof informationOf>;

/**
 * Needs at least one segment, because the airline code and the journey are read from the first
 * one.
 */
export function informationOf(order: OrderInfoReply) {
  const { contactInfo, passengerList, segmentList } = order.data;
  const [segment] = segmentList;
  return {
    ...pick(order, 'payOrderNo', 'refundChangeInfo', 'returnStatus', 'agentType', 'isFullPrice', 'supplier'),
    ...dealPassnerData(passengerList, contactInfo, order.tickets),
    orderId: order.id,
    statusText: order.stateText,
    airlineCode: segment.airlineCode,
    priceDetail: pricesOf(order),
    tripDetail: journeyOf(segment),
  };
}

/** The contact comes first. A contact who is also a passenger has only one entry. */
function dealPassnerData(passengers: SentPassenger[], { contactName, mobile }: Contact, ticketText?: string) {
  const tickets = asList<{ customerId: string; ticketNo?: string }>(ticketText);
  // This object is also the first entry of `passengerList`. The loop can therefore complete the
  // contact in place with `Object.assign`, without searching the list.
  const contact: Person = { name: contactName, identifyCode: '', mobile };
  const passengerList = [contact];
  for (const passenger of passengers) {
    // `||` also moves on to the second spelling if the first is an empty string, which `??` would
    // keep.
    const name = passenger.passengerName || passenger.PassengerName;
    const identifyCode = passenger.certificateID || passenger.CertificateID;
    // A ticket belongs to the passenger whose document number equals its `customerId`.
    const ticketNo = tickets.find(({ customerId }) => customerId === identifyCode)?.ticketNo;
    // The contact is recognised by name and keeps the mobile number from the contact data. With
    // contact 甲 and passengers 甲 and 乙, the list has two entries, and 甲 now has a document number.
    if (name === contactName) Object.assign(contact, { identifyCode, ticketNo });
    else passengerList.push({ name, identifyCode, mobile: passenger.Mobile, ticketNo });
  }
  // The codes keep the order of the server's passengers, without an entry for the contact. If 甲 is
  // only the contact and 乙 flies, there are two people but one code, so the indexes of the two
  // lists don't correspond.
  return { passengerList, passengerCodeList: passengers.map(({ passengerCode }) => passengerCode) };
}

/**
 * The total is the server's `sumPrice` and isn't added up from the rows. Each row carries the same
 * number of passengers.
 */
function pricesOf({ flightOrderPriceVM: price }: OrderInfoReply): PriceDetail & { type: 'priceDetail' } {
  const row = (priceName: string, money: number) => ({ priceName, money, personNum: price.passengers });
  return {
    type: 'priceDetail',
    total: price.sumPrice,
    priceList: [row('票价', price.ticketPrice), row('服务费', price.servicePrice), row('机建+燃油', price.tax)],
  };
}

/**
 * Renames the segment's fields to those of a `JourneyRecord`. Date and time are joined with a
 * space for `getDueTime`. A `stopItem` of "上海|10:00|11:00" becomes three entries, and a missing
 * one becomes an empty list.
 */
function journeyOf(segment: Segment): JourneyRecord {
  const { departureDate: depDate, departureTime: depTime, arrivalDate: arrDate, arrivalTime: arrTime } = segment;
  return {
    ...pick(segment, 'originName', 'destinationName', 'flightNo'),
    ...{ depDate, depTime, arrDate, arrTime },
    departure: segment.origincityName,
    arrival: segment.destinationCityName,
    depTerm: segment.depTerminal,
    arrTerm: segment.arrTerminal,
    airline: segment.airlineName,
    planeMode: segment.planeType,
    flightPriceInfoList: [{ cabin: cabinName[segment.cabin] }],
    dueTime: getDueTime(`${depDate} ${depTime}`, `${arrDate} ${arrTime}`),
    stopItem: segment.stopItem?.split('|') ?? [],
  };
}
