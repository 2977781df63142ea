import { type Time, date, inZone } from '@shared/dates';
import { type ECertificateType, type ETrainSeatType, certificateTypeOf } from '../../core/booking.enums';
import { type OrderKind } from '../../core/order.enums';
import { type Spending } from '../../core/trade';
import { type TrainRide } from '../train';

/** An order from the booking service: one person's ticket, or the summary of a booking. Amounts are in yuan. */
export interface TrainOrderReply extends Spending {
  orderId: string;
  originOrderNo?: string;
  bookingUserId?: string;
  orderStatus: number;
  orderType?: OrderKind;
  updateTime?: Time;
  supplierName?: string;
  refundChangeInfo?: string;
  tripId?: string | null;
  tripDetailId?: string | null;

  trainNo: string;
  departureStation: string;
  arrivalStation: string;
  departureTime: Time;
  arrivalTime: Time;

  /** In the summary of a booking: the names of all passengers, separated by commas. */
  passengerName?: string;
  passengerPhone?: string;
  passengerCertType?: string;
  passengerCertNumber?: string;
  contactName?: string;
  contactNumber?: string;
  ticketNo?: string | null;
  seatType?: ETrainSeatType;
  seatNum?: string;

  /** Null or undefined until the amount is known. */
  payPrice?: number | null;
  ticketPrice?: number;
  service?: number;
  poundage?: number;
  returnPrice?: number | null;

  /**
   * Whether the user still has to read the result of a request. `frontType` is the type of the request, such as
   * "return". `explain` is the reason for a refusal.
   */
  call?: boolean;
  frontType?: string;
  result?: string;
  explain?: string;
  isRead?: boolean;
}

/** A booking, and the tickets in it. */
export interface TrainBookingReply {
  masterOrderDetail: TrainOrderReply;
  orderDetails?: TrainOrderReply[] | null;
}

type Fields<Name extends keyof TrainOrderReply> = Pick<TrainOrderReply, Name>;

/** One passenger's ticket. */
export interface TrainTicketLine
  extends
    Fields<'orderId' | 'originOrderNo' | 'orderStatus' | 'orderType'>,
    Fields<'passengerName' | 'ticketNo' | 'seatType' | 'seatNum'> {
  phoneNumber?: string;
  idCard?: string;
  cardType?: ECertificateType;
}

/** A booking with the tickets of all passengers. */
export interface ReserveTrainDetail
  extends
    TrainRide,
    Fields<'orderStatus' | 'updateTime' | 'refundChangeInfo' | 'payPrice' | 'ticketPrice' | 'service' | 'poundage'> {
  contact: { name?: string; phoneNumber?: string };
  trainList: TrainTicketLine[];
}

export interface ReserveTrainOrderDetail
  extends ReserveTrainDetail, Omit<TrainOrderReply, keyof ReserveTrainDetail | 'passengerCertType'> {
  passengerCertType?: ECertificateType;
  /** These three fields are empty if the service doesn't send them. */
  ticketNo: string;
  tripId: string;
  tripDetailId: string;
}

export interface TrainOrderHistoryItem extends Fields<
  'orderId' | 'orderStatus' | 'trainNo' | 'departureStation' | 'arrivalStation' | 'payPrice'
> {
  departureTime: Date;
  updateTime: Date;
}

const timeOf = (time: Time) => date(time).toDate();

export function formatReserveTrainDetail({ masterOrderDetail, orderDetails }: TrainBookingReply): ReserveTrainDetail {
  const { trainNo, departureStation, arrivalStation, orderStatus, refundChangeInfo } = masterOrderDetail;
  const { payPrice, ticketPrice, service, poundage, contactName, contactNumber } = masterOrderDetail;
  return {
    ...{ trainNo, departureStation, arrivalStation, orderStatus, refundChangeInfo },
    ...{ payPrice, ticketPrice, service, poundage },
    departureTime: timeOf(masterOrderDetail.departureTime),
    arrivalTime: timeOf(masterOrderDetail.arrivalTime),
    updateTime: timeOf(masterOrderDetail.updateTime),
    contact: { name: contactName, phoneNumber: contactNumber },
    trainList: (orderDetails ?? []).map(ticketLineOf),
  };
}

export function formatReserveTrainOrderDetail(order: TrainOrderReply): ReserveTrainOrderDetail {
  return {
    ...order,
    ...formatReserveTrainDetail({ masterOrderDetail: order, orderDetails: [order] }),
    updateTime: inZone(order.updateTime).format('ddd MMM DD YYYY HH:mm:ss [GMT]ZZ'),
    passengerCertType: certificateTypeOf(order.passengerCertType),
    ticketNo: order.ticketNo ?? '',
    tripId: order.tripId ?? '',
    tripDetailId: order.tripDetailId ?? '',
  };
}

export function orderHistoryListFormat(records: readonly TrainOrderReply[] | null): TrainOrderHistoryItem[] {
  return (records ?? []).map((record) => {
    const { orderId, orderStatus, trainNo, departureStation, arrivalStation, payPrice } = record;
    const times = { departureTime: timeOf(record.departureTime), updateTime: timeOf(record.updateTime) };
    return { orderId, orderStatus, trainNo, departureStation, arrivalStation, payPrice, ...times };
  });
}

function ticketLineOf(order: TrainOrderReply): TrainTicketLine {
  const { orderId, originOrderNo, orderStatus, orderType, passengerName, ticketNo, seatType, seatNum } = order;
  return {
    ...{ orderId, originOrderNo, orderStatus, orderType, passengerName, ticketNo, seatType, seatNum },
    phoneNumber: order.passengerPhone,
    idCard: order.passengerCertNumber,
    cardType: certificateTypeOf(order.passengerCertType),
  };
}
