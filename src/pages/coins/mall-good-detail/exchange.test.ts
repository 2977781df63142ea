/*
 * Runs `Exchange` against a fake mall that remembers payments and vouchers, to show that a broken
 * exchange can be continued without paying twice. `setUp` builds the mall, and `tap` goes through
 * the same steps as a user's tap. Between taps, only the stored orders and the mall's own records
 * survive. The tests therefore break one step, tap again, and then count orders, payments and
 * vouchers.
 */
import { Work, failIfGivenUp } from '@shared/work';
import { Exchange } from './exchange';

const goods = { id: 'g1', type: 3, price: 300 };
/**
 * An answer with a message is a definite refusal. `null` or an exception leaves open whether the
 * request was carried out.
 */
const refused = { message: 'fail' };

/**
 * The fake mall accepts one payment for each order, and issues vouchers only for paid orders. `lose` makes the mall
 * process the next request without an answer.
 */
function setUp() {
  const paid: string[] = [];
  const cards = new Set<string>();
  let orders = 0;
  const mall = {
    ExChange: vi.fn(async () => ({ message: 'orderCreateSuccess', viewModel: { id: `o${++orders}`, payPrice: 300 } })),
    ExChangeSure: vi.fn(async (id: string): Promise<{ message: string } | null> => {
      if (paid.includes(id)) return refused;
      paid.push(id);
      return { message: 'deductSuccess' };
    }),
    AddCard: vi.fn(async (_type: unknown, _goodsId: string, id: string): Promise<{ message: string } | null> => {
      if (!paid.includes(id)) return refused;
      cards.add(id);
      return { message: 'success' };
    }),
  };
  const lose = (step: 'ExChangeSure' | 'AddCard') => {
    // The normal implementation still runs, so the mall records the payment or voucher before the
    // error. Later requests are answered as usual.
    const carryOut = mall[step].getMockImplementation() as (...args: unknown[]) => Promise<unknown>;
    mall[step].mockImplementationOnce(async (...args: unknown[]) => {
      await carryOut(...args);
      throw new Error('504');
    });
  };
  /** Each tap uses a new `Exchange`, as after a restart of the app. */
  const tap = async (buyer = 'me', price = 300) => {
    const exchange = new Exchange(mall, buyer, { ...goods, price });
    // Once a payment request was sent, the voucher is requested first. The exchange goes on to pay
    // only if `collect` returns false. If it throws, the tap ends without another payment.
    if (exchange.mayBePaid && (await exchange.collect())) return;
    await exchange.begin();
    await exchange.payAndCollect();
  };
  return { mall, lose, tap, cards, paid, made: () => orders };
}

describe('an exchange', () => {
  // Open orders outlive an `Exchange`, so one left by a test would be continued by the next.
  afterEach(() => localStorage.clear());

  type Mall = ReturnType<typeof setUp>;
  it.each<[string, (mall: Mall) => unknown, number]>([
    ['the answer to the payment is lost', ({ lose }) => lose('ExChangeSure'), 1],
    ['the payment request never arrives', ({ mall }) => mall.ExChangeSure.mockRejectedValueOnce(new Error('504')), 1],
    ['the payment gets an empty answer', ({ mall }) => mall.ExChangeSure.mockResolvedValueOnce(null), 1],
    ['the request for the card is refused', ({ mall }) => mall.AddCard.mockResolvedValueOnce(refused), 1],
    ['the answer with the card is lost', ({ lose }) => lose('AddCard'), 1],
    // The order may be invalid, so the next tap creates a second one.
    ['the first payment is refused', ({ mall }) => mall.ExChangeSure.mockResolvedValueOnce(refused), 2],
  ])('is paid only once if %s', async (_, goWrong, orders) => {
    const mall = setUp();
    goWrong(mall);
    await expect(mall.tap()).rejects.toThrow();
    await mall.tap();
    // If the answer to the payment is lost, the first tap leaves o1 as `asked` with the coins
    // spent. The second tap collects the voucher for o1, which makes one payment, one voucher and
    // one order.
    expect([mall.paid.length, mall.cards.size, mall.made()]).toEqual([1, 1, orders]);
    // The issued voucher has removed the stored order, so this tap is a new purchase and brings
    // the payments to 2.
    await mall.tap();
    expect(mall.paid).toHaveLength(2);
  });

  it('is never paid again after the mall has confirmed the payment, even if the card is refused twice', async () => {
    const { mall, tap, paid } = setUp();
    mall.AddCard.mockResolvedValueOnce(refused).mockResolvedValueOnce(refused);
    await expect(tap()).rejects.toThrow();
    await expect(tap()).rejects.toThrow();
    // The order is stored as `made`, so the second tap throws in `collect` and never gets to the
    // payment.
    expect(mall.ExChangeSure).toHaveBeenCalledTimes(1);
    // Orders are stored per buyer. Another buyer of the same item gets o2, and o1 stays open for
    // the first one.
    await tap('somebody else');
    expect(paid).toEqual(['o1', 'o2']);
    await tap();
    expect(paid).toHaveLength(2);
  });

  it('keeps its order if the first payment is refused because a second one was faster', async () => {
    const { mall, tap, paid, made } = setUp();
    let refuse = (_: typeof refused) => {};
    // The answer to the first payment is held back until `refuse` is called, while the second tap
    // overtakes it.
    mall.ExChangeSure.mockReturnValueOnce(new Promise((resolve) => (refuse = resolve)));
    const first = tap();
    await vi.waitFor(() => expect(mall.ExChangeSure).toHaveBeenCalledTimes(1));
    // The second tap asks for the voucher twice, before and after its payment. Refusing both keeps
    // the order open, now as `made`.
    mall.AddCard.mockResolvedValueOnce(refused).mockResolvedValueOnce(refused);
    await expect(tap()).rejects.toThrow();
    // This refusal comes too late. The order is deleted only if its payment is still `asked`, and
    // it is `made` by now.
    refuse(refused);
    await expect(first).rejects.toThrow();
    await tap();
    expect([paid, made()]).toEqual([['o1'], 1]);
  });

  it('issues the card after the payment, even if the user no longer waits', async () => {
    const { mall, tap, cards } = setUp();
    const work = new Work(undefined);
    // Taken before the mocks are replaced, as the new implementations call the old ones.
    const [pay, issue] = [mall.ExChangeSure.getMockImplementation()!, mall.AddCard.getMockImplementation()!];
    mall.ExChangeSure.mockImplementation((id) => pay(id).finally(() => work.giveUp()));
    // The work is given up as soon as the payment settles. The voucher is therefore issued only if
    // `payAndCollect` shields this step from the cancellation.
    mall.AddCard.mockImplementation(async (...card) => (failIfGivenUp(), issue(...card)));
    await work.run(() => tap());
    expect(cards.size).toBe(1);
  });

  it('keeps its price if the coins may already be spent', async () => {
    const { mall, lose, tap } = setUp();
    // A new `Exchange` each time, so the old price of 300 can only come from the stored order.
    const cheaper = () => new Exchange(mall, 'me', { ...goods, price: 250 }).price;
    expect(cheaper()).toBe(250);
    lose('ExChangeSure');
    await expect(tap()).rejects.toThrow();
    expect(cheaper()).toBe(300);
  });

  it('uses an unpaid order again, unless the price has changed', async () => {
    const { mall, made } = setUp();
    const visit = (price: number) => new Exchange(mall, 'me', { ...goods, price });
    await visit(300).begin();
    await visit(300).begin();
    expect(made()).toBe(1);
    // The stored order has the price 300, which differs from 250, so `begin` replaces it by a
    // second one.
    await visit(250).begin();
    expect(made()).toBe(2);
  });
});
