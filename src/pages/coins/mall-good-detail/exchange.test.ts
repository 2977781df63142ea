import { Exchange } from './exchange';

const goods = { id: 'g1', type: 3 };
const yes = async () => true;

function setUp() {
  const mall = {
    ExChange: vi.fn().mockResolvedValue({ message: 'orderCreateSuccess', viewModel: { id: 'o1' } }),
    ExChangeSure: vi.fn().mockResolvedValue({ message: 'deductSuccess' }),
    AddCard: vi.fn().mockResolvedValue({ message: 'success' }),
  };
  const requests = () => Object.values(mall).map((request) => request.mock.calls.length);
  return { mall, requests, exchange: new Exchange(mall, 'me', goods) };
}

describe('an exchange', () => {
  it('orders before it asks, and pays nothing when the user declines', async () => {
    const { exchange, requests } = setUp();
    expect(await exchange.run(async () => false)).toBe(false);
    expect(requests()).toEqual([1, 0, 0]);
  });

  // Each step has a word of its own for success.
  it.each([
    ['ExChange', { message: 'success' }, [2, 1, 1]],
    ['ExChangeSure', { message: 'success' }, [2, 2, 1]],
    ['ExChangeSure', null, [2, 2, 1]],
    ['AddCard', { message: 'deductSuccess' }, [1, 1, 2]],
  ] as const)('fails when %s answers %j, and then repeats only what is not paid', async (step, reply, expected) => {
    const { mall, exchange, requests } = setUp();
    mall[step].mockResolvedValueOnce(reply);
    await expect(exchange.run(yes)).rejects.toThrow();
    expect(await exchange.run(yes)).toBe(true);
    expect(requests()).toEqual(expected);
    expect(mall.AddCard).toHaveBeenLastCalledWith(3, 'g1', 'o1');
  });

  it('leaves a paid order to the next visit of its buyer, and to nobody else', async () => {
    const { mall, exchange } = setUp();
    mall.AddCard.mockRejectedValueOnce(new Error());
    await expect(exchange.run(yes)).rejects.toThrow();
    const visit = (buyer: string, id = goods.id) => new Exchange(mall, buyer, { ...goods, id });
    expect([visit('me').isPaid, visit('other').isPaid, visit('me', 'g2').isPaid]).toEqual([true, false, false]);
    await visit('me').run(yes);
    expect([mall.ExChangeSure.mock.calls.length, visit('me').isPaid]).toEqual([1, false]);
  });
});
