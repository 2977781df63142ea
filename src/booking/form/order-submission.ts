import { inject } from '@angular/core';
import { Overlays, PageStack, type Tap, type TapOptions, fetchAhead, returnTo } from '@app/navigation';
import { type BookingKind, bookingKinds, isJourneyKind } from '@shared/booking-kinds';
import { sharesFor } from '@shared/budget-shares';
import { isUnanswered } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { compareMoney } from '@shared/money';
import { cachedAnswer } from '@shared/timeouts';
import { GivenUp } from '@shared/work';
import { PayPageService } from '../../pay/pay-page.service';
import { payTypePage } from '../../pay/pages';
import { budgetPage, premiumReasonPage } from '../budget/pages';
import { bookingTap } from '../core/booking-tap';
import { EBudgetType } from '../core/booking.enums';
import { type ChosenTravellers } from '../core/chosen-travellers';
import { ConfigService } from '../core/config.service';
import { MsgboxService } from '../core/msgbox.service';
import { offerRefused } from '../core/offer-topics';
import { kindPages } from '../entry/pages';

/** Why an order costs more than its budget: the id of one of the company's reasons, or the user's own text. */
export interface OverSpends {
  overSpendsDesc: string;
  overSpendsType: 'ID' | 'DESCRIPTION';
}

/** The options by which the booking forms differ. */
export interface OrderForm {
  orderType: BookingKind;
  /** The order has a budget only if both ids are set. */
  tripId?: string;
  detailId?: string;
  /** The texts of the overlay while the order is sent, and of the alert if that fails. */
  overlay?: string;
  failure?: TapOptions['failure'];
  /**
   * The travellers to reload and check before the order is sent. If undefined, the order is sent without this check.
   */
  people?: Pick<ChosenTravellers, 'upToDate' | 'staffIds' | 'keep'>;
}

/** An order that has passed the checks of its form. */
export interface ReadyOrder {
  /** In yuan, for all travellers together. */
  total: number;
  personNum: number;
  /** Called after the question about the budget. If it returns false, nothing is ordered. */
  mayContinue?(): boolean;
  create(premiumReason: OverSpends): Promise<{ tradeId: string }>;
}

const noReason: OverSpends = { overSpendsDesc: '', overSpendsType: 'ID' };

/**
 * Takes an order from the booking form to the payment. An order that may already exist is never sent again. Create this
 * object in an injection context.
 */
export class OrderSubmission {
  /** Whether an order was sent and not refused. */
  alreadySubmit = false;

  private readonly config = inject(ConfigService);
  private readonly overlays = inject(Overlays);
  private readonly payment = inject(PayPageService);
  private readonly msgbox = inject(MsgboxService);
  private readonly bus = inject(EventBus);
  private readonly submitting = bookingTap();
  private readonly creating: Tap;
  /** The budget of one traveller. */
  private readonly askForBudget = cachedAnswer(async () => {
    const budget = await this.config.getBudgetDetail(this.form.detailId);
    return budget?.price ?? 0;
  });

  constructor(private readonly form: OrderForm) {
    const { orderType, overlay = '订单提交中', failure = '提交订单失败，请重新提交！' } = form;
    const stack = inject(PageStack);
    this.creating = bookingTap({
      overlay,
      failure,
      toast: (subTitle) => this.tell(subTitle),
      outcome: {
        at: `${bookingKinds[orderType].product}订单`,
        open: () => returnTo(stack, kindPages[orderType].orders),
      },
    });
    this.getBudget()?.catch(console.error);
    // The code of these pages is loaded now, because the connection may break after the order was sent.
    fetchAhead(payTypePage, kindPages[orderType].orders);
  }

  get isLoading(): boolean {
    return this.submitting.busy;
  }

  /**
   * `check` returns an order, or the form's mistake as a text for the user. Never rejects. Does nothing while another
   * call is running, or if `alreadySubmit` is true.
   */
  async submit(check: () => ReadyOrder | string): Promise<void> {
    if (this.alreadySubmit) return;
    await this.submitting.run(async () => {
      const mayOrder = await this.recheckTravellers();
      if (!mayOrder) return;
      const order = check();
      if (typeof order === 'string') return this.msgbox.log(order);
      if (!(await mayOrder())) return;
      const isOver = await this.isOverBudget(order);
      if (isOver && !(await this.acceptsExcess(order))) return;
      if (order.mayContinue && !order.mayContinue()) return;
      const premiumReason = isOver ? await this.checkPremium() : noReason;
      if (!premiumReason) return;
      // The user may have taken minutes to answer the questions, so the travellers are checked again.
      if (!isOver || (await (await this.recheckTravellers())?.())) await this.creatOrder(order, premiumReason);
    });
  }

  /**
   * Reloads the travellers. If their data has changed, the user must check it first, and the result is undefined.
   * Otherwise the result is a function that asks the user about tickets that the travellers already have. This function
   * resolves with false if nothing should be ordered.
   */
  private async recheckTravellers(): Promise<(() => Promise<boolean>) | undefined> {
    const { people, orderType, tripId, detailId } = this.form;
    if (!people) return async () => true;
    const { staffIds } = people;
    const isForTrip = tripId && detailId && staffIds.length;
    const [change, whomToBook] = await Promise.all([
      people.upToDate({ showsDocuments: isJourneyKind(orderType) }),
      isForTrip ? this.config.findTickets({ tripId, detailId }, staffIds) : undefined,
    ]);
    if (change) return void this.tell(change);
    return async () => {
      if (!whomToBook) return true;
      const toBook = await whomToBook();
      return !!toBook && (people.keep(toBook.travellerIds) || this.tell(toBook.travellerNote));
    };
  }

  private tell(subTitle?: string): false {
    this.overlays.alert({ subTitle, buttons: ['确定'] });
    return false;
  }

  /** Undefined if the order belongs to no trip. After a failure, the next submission asks again. */
  private getBudget(): Promise<number> | undefined {
    return this.form.tripId && this.form.detailId ? this.askForBudget() : undefined;
  }

  /**
   * Without the user's data, the app can't know whether the company uses budgets. The order then counts as within the
   * budget.
   */
  private async isOverBudget({ total, personNum }: ReadyOrder): Promise<boolean> {
    const budget = this.getBudget();
    if (!budget) return false;
    const user = await this.config.getCurrentUserInfo().catch(console.error);
    return (
      user?.companyInfo?.budgetType === EBudgetType.DETAIL &&
      compareMoney(sharesFor(personNum, await budget), total) < 0
    );
  }

  private async acceptsExcess({ total: payMoney, personNum }: ReadyOrder): Promise<boolean> {
    const { tripId, detailId } = this.form;
    const { data } = await this.overlays.modal(budgetPage, { isOver: true, detailId, tripId, payMoney, personNum })
      .closed;
    return !!data;
  }

  private async checkPremium(): Promise<OverSpends | undefined> {
    const { data } = await this.overlays.modal(premiumReasonPage, undefined).closed;
    if (!data) return undefined;
    return data.premiumId
      ? { overSpendsDesc: data.premiumId, overSpendsType: 'ID' }
      : { overSpendsDesc: data.premiumStr, overSpendsType: 'DESCRIPTION' };
  }

  private async creatOrder(order: ReadyOrder, premiumReason: OverSpends): Promise<void> {
    const { orderType } = this.form;
    await this.creating.run(async () => {
      this.alreadySubmit = true;
      const { tradeId } = await order.create(premiumReason).catch((error) => {
        // A refused order can be corrected and sent again. If the service doesn't answer, the order may exist, so it
        // isn't sent again.
        this.alreadySubmit = isUnanswered(error) && !(error instanceof GivenUp);
        if (!isUnanswered(error)) this.bus.publish(offerRefused);
        throw error;
      });
      const payMoney = orderType === 'hotel' ? 0 : 100;
      void this.payment.pay({ tradeId, orderId: '', payMoney, orderType, personNum: order.personNum });
    });
  }
}
