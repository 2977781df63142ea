import { type Goods } from '../mall';
import { type MallService } from '../mall.service';

/** The three steps that turn coins into a card: order, payment, card. */
export class Exchange {
  /** An order whose coins are gone and whose card is still to be had. */
  private paidOrderId?: string;

  constructor(private readonly mall: Pick<MallService, 'ExChange' | 'ExChangeSure' | 'AddCard'>) {}

  get isPaid(): boolean {
    return !!this.paidOrderId;
  }

  /**
   * Gives whether a card was issued: not when the user declines, whose order then stays unpaid. Fails where a step
   * does. What is paid is never paid again: the next run asks for the card alone.
   */
  async run(goods: Pick<Goods, 'id' | 'type'>, confirm: () => Promise<boolean>): Promise<boolean> {
    if (!this.paidOrderId) {
      const order = await this.mall.ExChange(goods.id, '');
      if (order?.message !== 'orderCreateSuccess' || !order.viewModel) throw refusal(order);
      if (!(await confirm())) return false;
      const payment = await this.mall.ExChangeSure(order.viewModel.id, '');
      if (payment?.message !== 'deductSuccess') throw refusal(payment);
      this.paidOrderId = order.viewModel.id;
    }
    const card = await this.mall.AddCard(goods.type, goods.id, this.paidOrderId);
    if (card?.message !== 'success') throw refusal(card);
    this.paidOrderId = undefined;
    return true;
  }
}

const refusal = (reply: { message?: string } | null) => new Error(`The mall answered "${reply?.message}".`);
