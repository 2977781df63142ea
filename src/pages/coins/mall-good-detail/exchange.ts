import { type Goods } from '../mall';
import { type MallService } from '../mall.service';

/** Orders whose coins are gone and whose cards are still to be had, by buyer and goods. They outlive the page. */
const paidOrders = new Map<string, string>();

/** The three steps that turn somebody's coins into a card: order, payment, card. */
export class Exchange {
  private readonly key: string;

  constructor(
    private readonly mall: Pick<MallService, 'ExChange' | 'ExChangeSure' | 'AddCard'>,
    buyerId: string,
    private readonly goods: Pick<Goods, 'id' | 'type'>,
  ) {
    this.key = `${buyerId} ${goods.id}`;
  }

  get isPaid(): boolean {
    return paidOrders.has(this.key);
  }

  /**
   * Gives whether a card was issued: not when the user declines, whose order then stays unpaid. Fails where a step
   * does. What is paid is never paid again: the next run asks for the card alone.
   */
  async run(confirm: () => Promise<boolean>): Promise<boolean> {
    const orderId = paidOrders.get(this.key) ?? (await this.buy(confirm));
    if (!orderId) return false;
    paidOrders.set(this.key, orderId);
    const card = await this.mall.AddCard(this.goods.type, this.goods.id, orderId);
    if (card?.message !== 'success') throw refusal(card);
    paidOrders.delete(this.key);
    return true;
  }

  /** The id of the paid order. */
  private async buy(confirm: () => Promise<boolean>): Promise<string | undefined> {
    const order = await this.mall.ExChange(this.goods.id, '');
    if (order?.message !== 'orderCreateSuccess' || !order.viewModel) throw refusal(order);
    if (!(await confirm())) return undefined;
    const payment = await this.mall.ExChangeSure(order.viewModel.id, '');
    if (payment?.message !== 'deductSuccess') throw refusal(payment);
    return order.viewModel.id;
  }
}

const refusal = (reply: { message?: string } | null) => new Error(`The mall answered "${reply?.message}".`);
