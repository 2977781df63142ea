import { recordOf } from '@shared/package-client';
import { storedRecord } from '@shared/stored-key';
import { toItsEnd } from '@shared/work';
import { type Goods, refusal } from '../mall';
import { type MallService } from '../mall.service';

/** An order whose card is still to be had. */
interface OpenOrder {
  id: string;
  /** In coins, as it was when the order was made. */
  price: number;
  /** Unless the mall has said that it is paid, only a request for its card can tell. */
  payment?: 'asked' | 'asked again' | 'made';
  goods?: Pick<Goods, 'id' | 'type'>;
}

/**
 * By buyer and goods. They outlive the app and a logout, because the coins may be gone while their card is not there yet.
 */
const openOrders = storedRecord<Record<string, OpenOrder>>('mall_exchanges', 'device', 'local', 'or fail');

/** Has the cards issued that somebody may have paid for without an answer. What can't be had waits for the next time. */
export async function collectCards(mall: ConstructorParameters<typeof Exchange>[0], buyerId: string): Promise<void> {
  const open = Object.entries(openOrders.get() ?? {}).filter(([key]) => key.startsWith(`${buyerId} `));
  for (const [, { payment, goods, price }] of open) {
    if (payment && goods) await new Exchange(mall, buyerId, { ...goods, price }).collect().catch(console.error);
  }
}

/**
 * The three steps that turn somebody's coins into a card: order, payment, card. Whatever breaks off in between goes on
 * with the same order the next time, so that nothing is paid twice.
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

  /** Whether the coins are gone, or may be: an answer was lost. */
  get mayBePaid(): boolean {
    return !!this.order?.payment;
  }

  /** What it costs, in coins. */
  get price(): number {
    return this.mayBePaid ? this.order!.price : this.goods.price;
  }

  /** Asks for the card of an order that may be paid. Resolves with false when that order is still to be paid. */
  async collect(): Promise<boolean> {
    const { id, payment } = this.order!;
    const card = recordOf(await this.mall.AddCard(this.goods.type, this.goods.id, id));
    const isIssued = card.message === 'success';
    if (isIssued) this.renew(id, undefined);
    else if (payment === 'made') throw refusal(card);
    return isIssued;
  }

  /** Makes the order, unless there is one. It costs nothing yet. */
  async begin(): Promise<void> {
    // Of an order that nobody has tried to pay, only the price can be out of date.
    if (this.mayBePaid || this.order?.price === this.goods.price) return;
    const reply = recordOf(await this.mall.ExChange(this.goods.id, ''));
    if (reply.message !== 'orderCreateSuccess' || !reply.viewModel) throw refusal(reply);
    const { id, type, price } = this.goods;
    this.order = { id: reply.viewModel.id, price, goods: { id, type } };
  }

  /** Spends the coins, and has the card issued. */
  async settle(): Promise<void> {
    const { order } = this;
    // What an earlier tap has sent may have got through while the user was asked.
    if (order && order.payment !== 'made') await this.pay(order);
    // Whoever has paid gets the card, also when they no longer wait for it.
    if (order && this.order?.id === order.id && !(await toItsEnd(() => this.collect())))
      throw new Error('The mall has issued no card.');
  }

  private async pay(order: OpenOrder): Promise<void> {
    this.order = { ...order, payment: order.payment ? 'asked again' : 'asked' };
    const reply = recordOf(await this.mall.ExChangeSure(order.id, ''));
    if (reply.message !== 'deductSuccess') {
      // An only payment that is refused has taken nothing, and the order may be good for nothing.
      if (reply.message && this.order?.payment === 'asked') this.renew(order.id, undefined);
      throw refusal(reply);
    }
    this.renew(order.id, { ...order, payment: 'made' });
  }

  /** By the time of a late answer, the goods may have been bought again. */
  private renew(id: string, order: OpenOrder | undefined): void {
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
