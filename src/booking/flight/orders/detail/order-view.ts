/*
 * Turns a formatted flight order into what its page shows: texts, amounts, the buttons on offer
 * and the request for a refund or change. The getters compute their results anew from the order
 * and its standing, so a later change to the order's state shows up in them. Three things steer
 * most choices: the kind of order (order, change or return), its state, and whether there is a
 * standing. Amounts start in the private money getter, which picks between the order's totals and
 * the fees of this step; cost and breakdown build on it.
 */
import { formatDate } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { pick } from '@shared/pick';
import { certificateTypeOf } from '../../../core/booking.enums';
import { ESupplierNameText, EplaneOrderStatus as State, EplaneOrderStatusText } from '../../../core/order.enums';
import { type PriceBreakdown } from '../../../core/prices';
import { type Spending, amountOf, costOf, spentOn, stateOf, totalLabelOf } from '../../../core/trade';
import { type OrderNotice, type OrderAccess, type OrderStatus } from '../../../orders';
import { type TicketRequest } from '../../../orders/pages';
import { hasNewPrice } from '../list/plane-card';
import { type PlaneOrderDetail, type PlaneOrderEntry } from '../plane-orders';

/**
 * In other states a history entry has no title: one in TICKET_REFUNDING, for example, gets
 * undefined.
 */
const titledInHistory = [
  State.SUCCESS_OUT,
  State.SUCCESS_REFUND,
  State.TICKET_REFUND_FAIL,
  State.NEW_SUCCESS_CHANGE,
  State.SUCCESS_CHANGE,
  State.TICKET_CHANGE_FAIL,
];

/**
 * `standing` says what the user may do with the order. An entry of the order's history has none, because the user can't
 * change it.
 */
export class OrderView {
  constructor(
    readonly order: PlaneOrderDetail,
    private readonly standing?: OrderAccess<PlaneOrderEntry>,
  ) {}

  get historyTitle(): string | undefined {
    return this.isIn(...titledInHistory) ? EplaneOrderStatusText[this.order.orderStatus] : undefined;
  }

  /**
   * Needs a standing that names the user as owner, and a ticket that is issued, either originally
   * or by a finished change.
   */
  get canRefundOrChange(): boolean {
    return !!this.standing?.isOwn && this.isIssued;
  }

  /**
   * Unlike canRefundOrChange, this doesn't ask for isOwn: any standing will do, as long as the
   * ticket couldn't be issued.
   */
  get canBookAgain(): boolean {
    return !this.history && this.hasFailed;
  }

  get due(): OrderAccess['due'] {
    return this.standing?.due;
  }

  /** The booking, if the user still has to accept or refuse its new price. */
  get unanswered(): PlaneOrderEntry | undefined {
    // The state is read from the standing's entry, not from this.order, because the entry may
    // already have the user's answer while the order still has the old state.
    const booking = this.standing?.entry;
    return booking && hasNewPrice(booking.flightOrderDetailVm) ? booking : undefined;
  }

  get notice(): OrderNotice | undefined {
    const { call, frontType, result, tmcFlightOrderFeeEntity: fees } = this.order;
    // The keys join frontType and result with a space. A refund of 0 is shown as ¥0 and only a
    // missing one as 待确认, but a change fee of 0 also gives 待确认.
    const outcomes: Partial<Record<string, [title: string, name: string, value: string]>> = {
      'return success': ['退票成功', '退款总额', fees.payPrice == null ? '待确认' : `¥${Number(fees.payPrice)}`],
      'return fail': ['退票失败 (非自愿退票)', '失败原因', '航司取消'],
      'change success': ['改签成功', '改签费用', fees.payPrice ? `¥${Number(fees.payPrice)}` : '待确认'],
      'change fail': ['改签失败', '改签原因', '航司拒绝改签'],
    };
    const outcome = outcomes[`${frontType} ${result}`];
    // Without call there is no message, which is how it stays away once it is read. An unknown
    // pair of frontType and result finds no outcome and gives none either.
    if (!call || !outcome) return undefined;
    // The title is split off, and the remaining name and value form the single fact, such as 退款总额
    // and ¥88.5.
    const [title, ...fact] = outcome;
    return { title, failed: result === 'fail', updateTime: this.updateTime, facts: [fact] };
  }

  /** The new flight that the user wanted, if the change was refused. */
  get refusedFlight() {
    const { frontType, result, changeOrReturnTrip } = this.order;
    return frontType === 'change' && result === 'fail' ? changeOrReturnTrip : undefined;
  }

  get status(): OrderStatus {
    // A missing amount leads to the text 确认中 below; an amount of 0 doesn't, because the test is
    // for null or undefined.
    const { amountLabel, amount } = this.cost;
    return {
      caption: stateOf(this.order, !!this.due),
      stamps: this.is('change') ? ['change'] : this.is('return') ? ['refund'] : [],
      amountLabel,
      amount,
      unsettled: amount == null ? '确认中' : undefined,
      greyed: this.hasFailed,
      failedAt: this.hasFailed ? this.updateTime : undefined,
    };
  }

  /**
   * The same state can mean different routes, so the kind of order is checked first. A combination
   * that isn't listed, such as a change in SUCCESS_CHANGE, gets an empty title.
   */
  get routeTitle(): string {
    if (this.is('change')) {
      if (this.isIn(State.WAIT_CHANGE, State.TICKET_CHANGEING, State.TICKET_CHANGE_FAIL)) return '申改航程';
      if (this.isIn(State.NEW_SUCCESS_CHANGE)) return '新航程';
    } else if (this.is('return')) {
      if (this.isConfirming || this.isIn(State.TICKET_REFUNDING, State.TICKET_REFUND_FAIL)) return '申退航程';
      if (this.isIn(State.TICKET_REFUND_SUCCESS)) return '已退航程';
    } else if (this.is('order')) {
      // An order outside the history has this title in every state. In the history only an issued
      // one has it, so an entry in TICKET_REFUNDING goes on to the next line.
      if (!this.history || this.isIn(State.SUCCESS_OUT)) return '预订航程';
      if (this.isIn(State.TICKET_REFUNDING)) return '申退航程';
    }
    return '';
  }

  get supplier(): string | undefined {
    return ESupplierNameText[this.order.supplierName];
  }

  /**
   * A list with one passenger, because the order belongs to a single ticket.
   */
  get passengerInfoList() {
    const { passengerName, passengerPhone, passengerCertNumber, passengerCertType, ticketNo } = this.order;
    const certificateType = certificateTypeOf(passengerCertType);
    return [{ fullName: passengerName, mobile: passengerPhone, idNo: passengerCertNumber, certificateType, ticketNo }];
  }

  get contact() {
    return { name: this.order.contactName, phoneNumber: this.order.contactNumber };
  }

  get breakdown(): PriceBreakdown {
    const fees = this.order.tmcFlightOrderFeeEntity;
    // For a refund, money.payPrice is what the user gets back, so the cost comes from spentOn
    // instead. With a payment of 800 and a poundage of 70, payPrice becomes 70 and the 800 appears
    // under return.
    const payPrice = this.is('return') ? spentOn(this.money) : this.money.payPrice;
    return {
      totalLabel: totalLabelOf(this.money),
      priceType: this.is('return') ? 1 : this.is('change') ? 2 : 0,
      priceDetail: { ...fees, payPrice, return: fees.refundPrice || fees.payPrice, peopleNum: 1 },
      tripType: 'plane',
      isHistory: this.history,
    };
  }

  request(changeType: 0 | 1): TicketRequest {
    // Only the first flight goes into the request. The list must not be empty, since the names and
    // times below are read from that flight directly.
    const [flight] = this.order.flightList;
    return {
      ...pick(this.order, 'orderId', 'tripId', 'tripDetailId'),
      changeType,
      tripType: 'plane',
      reserveDetail: this.order,
      contact: this.contact,
      passenger: this.passengerInfoList,
      flightDetail: flight,
      tripObj: {
        departCity: { name: flight.departureName, time: flight.departureTime },
        arriveCity: { name: flight.arrivalName, time: flight.arrivalTime },
        flightDetail: flight.flightDetail,
      },
    };
  }

  /**
   * The missing standing is the only mark of a history entry, so a caller must pass one for a
   * current order, even if it isn't the user's own.
   */
  private get history(): boolean {
    return !this.standing;
  }

  /** An entry of the order's history shows only its own amounts, without those that were paid before. */
  private get money(): Spending {
    const { tmcFlightOrderFeeEntity: fees, payPrice, poundage } = this.order;
    // The order's other fields are kept, and only payPrice and poundage are replaced by those of
    // the fees.
    const step = { ...this.order, payPrice: fees.payPrice, poundage: fees.poundage };
    // Outside the history the order's totals win, and the fees fill in only where a total is null
    // or undefined. With a total of 968 and a change fee of 228, the current order has 968 and the
    // history entry 228.
    return this.history ? step : { ...step, payPrice: payPrice ?? fees.payPrice, poundage: poundage ?? fees.poundage };
  }

  /** For a refund, the amount that the user gets back. */
  private get cost(): { amountLabel: string; amount: Yuan } {
    // Once an order of this kind has a payment state, costOf supplies label and amount together,
    // and the labels below aren't used.
    if (this.is('order') && this.order.orderPayStatus) return costOf(this.money);
    const amount = this.is('return') ? this.money.payPrice : amountOf(this.money);
    return { amountLabel: this.amountLabel, amount };
  }

  /** Several labels may apply at once. */
  private get amountLabel(): string {
    // A change counts as a step of its own until the new ticket is issued, and in the history even
    // after that. Hence state 24 is labelled 订单总支出 on the current order but 改签费用 in the history.
    const isStep = this.is('change') && (!this.isIssued || this.history);
    const isSpent = (this.isIssued && !isStep) || (this.is('order') && this.isIn(State.SUCCESS_CHANGE));
    // A refund is also owed while it waits for confirmation, but those two waiting states count
    // only for the kind return. A change in TICKET_REFUNDING is both a step and owed, so it gets
    // two labels in a row.
    const isOwed = this.isIn(State.SUCCESS_REFUND, State.TICKET_REFUNDING) || (this.is('return') && this.isConfirming);
    const labels = [isStep && '改签费用：', isSpent && '订单总支出：', isOwed && '应退票款：'];
    return labels.filter(Boolean).join('');
  }

  private get updateTime(): string {
    return formatDate(this.order.updateTime, 'YYYY-MM-DD HH:mm');
  }

  private get isIssued(): boolean {
    return this.isIn(State.SUCCESS_OUT, State.NEW_SUCCESS_CHANGE);
  }

  private get isConfirming(): boolean {
    return this.isIn(State.WAIT_CONFIRM, State.TICKET_CONFIRGING);
  }

  private get hasFailed(): boolean {
    return this.isIn(State.TICKET_OUT_FAIL);
  }

  private is(kind: PlaneOrderDetail['orderType']): boolean {
    return this.order.orderType === kind;
  }

  private isIn(...states: State[]): boolean {
    return states.includes(this.order.orderStatus);
  }
}
