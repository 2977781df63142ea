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

  /** Gives the order that is to be settled. Its coins are not spent yet, unless `isPaid` says so. */
  async order(): Promise<string> {
    const paid = paidOrders.get(this.key);
    if (paid) return paid;
    const order = await this.mall.ExChange(this.goods.id, '');
    if (order?.message !== 'orderCreateSuccess' || !order.viewModel) throw refusal(order);
    return order.viewModel.id;
  }

  /** Spends the coins and has the card issued. What is paid is never paid again: the next time asks for the card alone. */
  async settle(orderId: string): Promise<void> {
    if (!this.isPaid) await this.pay(orderId);
    paidOrders.set(this.key, orderId);
    const card = await this.mall.AddCard(this.goods.type, this.goods.id, orderId);
    if (card?.message !== 'success') throw refusal(card);
    paidOrders.delete(this.key);
  }

  private async pay(orderId: string): Promise<void> {
    const payment = await this.mall.ExChangeSure(orderId, '');
    if (payment?.message !== 'deductSuccess') throw refusal(payment);
  }
}

const refusal = (reply: { message?: string } | null) => new Error(`The mall answered "${reply?.message}".`);
