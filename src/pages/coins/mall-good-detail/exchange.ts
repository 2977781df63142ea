import { recordOf } from '@shared/package-client';
import { storedRecord } from '@shared/stored-key';
import { runToEnd } from '@shared/work';
import { type Goods, refusal } from '../mall';
import { type MallService } from '../mall.service';

/** An order in the coin mall whose voucher isn't issued yet. */
interface OpenOrder {
  id: string;
  /** In coins, when the order was created. */
  price: number;
  /**
   * - undefined: no payment request was sent
   * - `asked`: one was sent, but not answered
   * - `asked again`: several were sent, but none confirmed
   * - `made`: the mall has confirmed the payment
   */
  payment?: 'asked' | 'asked again' | 'made';
  goods?: Pick<Goods, 'id' | 'type'>;
}

/**
 * The keys look like "buyerId itemId". The orders stay after a logout, so buyers still get vouchers that they have paid
 * for.
 */
const openOrders = storedRecord<Record<string, OpenOrder>>('mall_exchanges', 'device', 'local', 'or fail');

/** Requests the vouchers of all orders that the buyer may have paid. The next call repeats failed requests. */
export async function collectCards(mall: ConstructorParameters<typeof Exchange>[0], buyerId: string): Promise<void> {
  const open = Object.entries(openOrders.get() ?? {}).filter(([key]) => key.startsWith(`${buyerId} `));
  for (const [, { payment, goods, price }] of open) {
    if (payment && goods) await new Exchange(mall, buyerId, { ...goods, price }).collect().catch(console.error);
  }
}

/**
 * Exchanges coins for a voucher in three steps: order, payment, voucher. If an answer is lost, the next attempt
 * continues with the same order, so the user doesn't pay twice.
 */
export class Exchange {
  private readonly key: string;

  constructor(
    private readonly mall: Pick<MallService, 'ExChange' | 'ExChangeSure' | 'AddCard'>,
    buyerId: string,
    private readonly goods: Pick<Goods, 'id' | 'type' | 'price'>,
  ) {
    this.key = `${buyerId} ${goods.id}`;
  }

  /** Also true if the mall hasn't answered the payment request. */
  get mayBePaid(): boolean {
    return !!this.order?.payment;
  }

  /** In coins. */
  get price(): number {
    return this.mayBePaid ? this.order!.price : this.goods.price;
  }

  /** Requests the voucher. Returns false if the order isn't paid. */
  async collect(): Promise<boolean> {
    const { id, payment } = this.order!;
    const card = recordOf(await this.mall.AddCard(this.goods.type, this.goods.id, id));
    const isIssued = card.message === 'success';
    if (isIssued) this.updateOrder(id, undefined);
    else if (payment === 'made') throw refusal(card);
    return isIssued;
  }

  /** Creates an order, which doesn't spend coins. */
  async begin(): Promise<void> {
    // An unpaid order is still valid, unless the price has changed.
    if (this.mayBePaid || this.order?.price === this.goods.price) return;
    const reply = recordOf(await this.mall.ExChange(this.goods.id, ''));
    if (reply.message !== 'orderCreateSuccess' || !reply.viewModel) throw refusal(reply);
    const { id, type, price } = this.goods;
    this.order = { id: reply.viewModel.id, price, goods: { id, type } };
  }

  /** Call this after the user has confirmed the price. */
  async payAndCollect(): Promise<void> {
    const { order } = this;
    // An earlier payment request may have succeeded while the user confirmed the exchange.
    if (order && order.payment !== 'made') await this.pay(order);
    // After the payment, the user must get the voucher, even if they stop waiting.
    if (order && this.order?.id === order.id && !(await runToEnd(() => this.collect())))
      throw new Error('The mall has issued no card.');
  }

  private async pay(order: OpenOrder): Promise<void> {
    this.order = { ...order, payment: order.payment ? 'asked again' : 'asked' };
    const reply = recordOf(await this.mall.ExChangeSure(order.id, ''));
    if (reply.message !== 'deductSuccess') {
      // If the first payment request is refused, no coins are spent. The order may be invalid, so delete it.
      if (reply.message && this.order?.payment === 'asked') this.updateOrder(order.id, undefined);
      throw refusal(reply);
    }
    this.updateOrder(order.id, { ...order, payment: 'made' });
  }

  /** An answer for an older order must not change the current one. */
  private updateOrder(id: string, order: OpenOrder | undefined): void {
    if (this.order?.id === id) this.order = order;
  }

  private get order(): OpenOrder | undefined {
    return openOrders.get()?.[this.key];
  }

  private set order(order: OpenOrder | undefined) {
    const { [this.key]: _, ...others } = openOrders.get() ?? {};
    openOrders.set(order ? { ...others, [this.key]: order } : others);
  }
}
