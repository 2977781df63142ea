import { inject } from '@angular/core';
import { Overlays, PageStack, type Tap, type TapOptions, fetchAhead, returnTo } from '@app/navigation';
import { type BookingKind, bookingKinds, isJourneyKind } from '@shared/booking-kinds';
import { sharesFor } from '@shared/budget-shares';
import { isUnanswered } from '@shared/error-text';
import { EventBus } from '@shared/event-bus';
import { compareMoney } from '@shared/money';
import { keptOnceKnown } from '@shared/patience';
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

/** Why an order is over its budget: the id of one of the company's reasons, or the user's own words. */
export interface OverSpends {
  overSpendsDesc: string;
  overSpendsType: 'ID' | 'DESCRIPTION';
}

/** How a form differs from the others. */
export interface OrderForm {
  orderType: BookingKind;
  /** Only with both is there a budget to keep to. */
  tripId?: string;
  detailId?: string;
  /** What the overlay says while the order is made, and the alert when that fails. */
  overlay?: string;
  failure?: TapOptions['failure'];
  /** No order goes out before they are as the host has them stored, nor for who has a ticket by now. */
  people?: Pick<ChosenTravellers, 'upToDate' | 'staffIds' | 'keep'>;
}

/** An order that has passed the checks of its form. */
export interface ReadyOrder {
  /** In yuan, for all persons together. */
  total: number;
  personNum: number;
  /** A last check, after the question about the budget and before that about the reason. */
  mayGoOn?(): boolean;
  create(premiumReason: OverSpends): Promise<{ tradeId: string }>;
}

const noReason: OverSpends = { overSpendsDesc: '', overSpendsType: 'ID' };

/**
 * The way from a booking form to the payment: past the budget, with a reason where that is exceeded, and never to a
 * second order. Make it in a field of the page.
 */
export class OrderSubmission {
  /** From the moment at which the order goes out. */
  alreadySubmit = false;

  private readonly config = inject(ConfigService);
  private readonly overlays = inject(Overlays);
  private readonly payment = inject(PayPageService);
  private readonly msgbox = inject(MsgboxService);
  private readonly bus = inject(EventBus);
  private readonly submitting = bookingTap();
  private readonly creating: Tap;
  /** The budget of one traveller. */
  private readonly askForBudget = keptOnceKnown(async () => {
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
    // Once the order has gone out, the line may break before they could be fetched.
    fetchAhead(payTypePage, kindPages[orderType].orders);
  }

  get isLoading(): boolean {
    return this.submitting.busy;
  }

  /**
   * Takes what the form's checks give: an order, or what is wrong with it, for the user to read. Never rejects. Does
   * nothing while another submission is under way, and once an order has gone out.
   */
  async submit(check: () => ReadyOrder | string): Promise<void> {
    if (this.alreadySubmit) return;
    await this.submitting.run(async () => {
      const mayOrder = await this.lookAgain();
      if (!mayOrder) return;
      const order = check();
      if (typeof order === 'string') return this.msgbox.log(order);
      if (!(await mayOrder())) return;
      const isOver = await this.isOverBudget(order);
      if (isOver && !(await this.acceptsExcess(order))) return;
      if (order.mayGoOn && !order.mayGoOn()) return;
      const premiumReason = isOver ? await this.checkPremium() : noReason;
      if (!premiumReason) return;
      // Questions take their time.
      if (!isOver || (await (await this.lookAgain())?.())) await this.creatOrder(order, premiumReason);
    });
  }

  /**
   * Whether those on the screen still are as they stand there; else the user sees first what has changed. It gives the
   * question whether they still need what is ordered for them.
   */
  private async lookAgain(): Promise<(() => Promise<boolean>) | undefined> {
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

  /** None outside a trip. One that can't be had is asked for again by the next submission. */
  private getBudget(): Promise<number> | undefined {
    return this.form.tripId && this.form.detailId ? this.askForBudget() : undefined;
  }

  /** Where the user can't be looked up, nobody knows that the company keeps budgets. */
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
        // A refused order can be corrected and sent again. Without an answer, it may have been made all the same.
        this.alreadySubmit = isUnanswered(error) && !(error instanceof GivenUp);
        if (!isUnanswered(error)) this.bus.publish(offerRefused);
        throw error;
      });
      const payMoney = orderType === 'hotel' ? 0 : 100;
      void this.payment.pay({ tradeId, orderId: '', payMoney, orderType, personNum: order.personNum });
    });
  }
}
