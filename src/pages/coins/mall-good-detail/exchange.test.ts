import { Exchange } from './exchange';

const goods = { id: 'g1', type: 3 };

function setUp() {
  const mall = {
    ExChange: vi.fn().mockResolvedValue({ message: 'orderCreateSuccess', viewModel: { id: 'o1' } }),
    ExChangeSure: vi.fn().mockResolvedValue({ message: 'deductSuccess' }),
    AddCard: vi.fn().mockResolvedValue({ message: 'success' }),
  };
  const buy = async (exchange: Exchange) => exchange.settle(await exchange.order());
  const requests = () => Object.values(mall).map((request) => request.mock.calls.length);
  return { mall, requests, buy, exchange: new Exchange(mall, 'me', goods) };
}

describe('an exchange', () => {
  // Each step has a word of its own for success.
  it.each([
    ['ExChange', { message: 'success' }, [2, 1, 1]],
    ['ExChangeSure', { message: 'success' }, [2, 2, 1]],
    ['ExChangeSure', null, [2, 2, 1]],
    ['AddCard', { message: 'deductSuccess' }, [1, 1, 2]],
  ] as const)('fails when %s answers %j, and then repeats only what is not paid', async (step, reply, expected) => {
    const { mall, exchange, requests, buy } = setUp();
    mall[step].mockResolvedValueOnce(reply);
    await expect(buy(exchange)).rejects.toThrow();
    await buy(exchange);
    expect(requests()).toEqual(expected);
    expect(mall.AddCard).toHaveBeenLastCalledWith(3, 'g1', 'o1');
  });

  it('leaves a paid order to the next visit of its buyer, and to nobody else', async () => {
    const { mall, exchange, buy } = setUp();
    mall.AddCard.mockRejectedValueOnce(new Error());
    await expect(buy(exchange)).rejects.toThrow();
    const visit = (buyer: string, id = goods.id) => new Exchange(mall, buyer, { ...goods, id });
    expect([visit('me').isPaid, visit('other').isPaid, visit('me', 'g2').isPaid]).toEqual([true, false, false]);
    await buy(visit('me'));
    expect([mall.ExChangeSure.mock.calls.length, visit('me').isPaid]).toEqual([1, false]);
  });
});
