import { type BookingKind, isJourneyKind } from '@shared/booking-kinds';
import { type Yuan, multiplyMoney, sumMoney, toFen, toYuan } from '@shared/money';
import { EReserveStatus } from '../../core/order.enums';
import { type NightPrice, type PriceBreakdown } from '../../core/prices';

/** A booking, change or refund that was just requested from the supplier. */
export interface TicketInfo {
  status: EReserveStatus;
  orderType: BookingKind;
  /** The code of the supplier. */
  tmc?: string;
  /** The price of the whole order. */
  allPrice?: Yuan;
  /** `price` and `tax` are for one person. */
  price?: Yuan;
  tax?: Yuan;
  /** In a hotel, this is also the number of rooms. */
  peopleNum?: number;
  hotelPriceList?: NightPrice[];
}

const notices: Partial<Record<EReserveStatus, readonly [string, string]>> = {
  [EReserveStatus.ORDER]: ['订单申请已提交给供应商处理,', '请关注邮件短信和程序通知'],
  [EReserveStatus.CHANGE]: ['改签申请已提交给供应商处理,', '供应商处理需要一定时间,请关注邮件短信和程序通知'],
  [EReserveStatus.RETURN]: ['退票申请已提交给供应商处理,', '供应商处理需要一定时间,请关注邮件短信和程序通知'],
};

/** In the result, only a booking with a known price has an `amount`. */
export function wordsFor({ status, orderType, allPrice }: TicketInfo) {
  const isChange = status === EReserveStatus.CHANGE;
  return {
    headline: !isJourneyKind(orderType) || notices[status] ? '处理中' : '',
    notice: notices[status] ?? [],
    amount: (status === EReserveStatus.ORDER && toYuan(toFen(allPrice))) || undefined,
    amountLabel: isChange ? '改签费用' : '订单总支出',
    toOrders: isChange ? '查看改签单' : '查看订单',
  };
}

export function breakdownOf(info: TicketInfo): PriceBreakdown {
  const { orderType: tripType, price, tax, peopleNum, hotelPriceList, allPrice } = info;
  if (!isJourneyKind(tripType)) {
    return { priceType: 0, tripType, hotelPriceList, customerNum: peopleNum, totalPrice: allPrice };
  }
  const payPrice = multiplyMoney(sumMoney([price, tax]), peopleNum ?? 0);
  return { priceType: 0, tripType, priceDetail: { ticketPrice: price, peopleNum, payPrice, tax } };
}
