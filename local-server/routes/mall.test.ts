/*
 * Tests the mall through requests to a running server: buying with coins, vouchers, the coin
 * account, and what others may not see or do. The server is shared, so coins spent and vouchers
 * issued in one test are still there in the next.
 */
import { sampleId } from '../core/samples';
import { sampleLogins } from '../samples/people';
import { type CoinChange } from '../tables/coins';
import { requestsOf, testServer } from '../testing/test-server';

const server = await testServer();

describe('the mall', () => {
  // Signs a person in and returns their actions. Most return just the `message`, since the mall's
  // replies have no code.
  function as(mobile: string) {
    const { auth, staffId } = server.signIn(mobile);
    const send = (path: string, body?: object, method?: string) =>
      requestsOf(server, mobile)(`api/v1/${path}`, body, method);
    const account = async () => (await send(`coin/account/${auth.accountId}`)).data;
    return {
      staffId,
      send,
      account,
      balance: async () => (await account()).balance,
      order: async (name: string) =>
        (await send('mall/order/create', { goodsId: sampleId('goods', name) })).viewModel.id,
      pay: async (id: string) => (await send('mall/order/pay', { id })).message,
      issue: async (orderId: string) => (await send('mall/ticket/create', { orderId })).message,
      cards: async (userId = staffId) =>
        (await send('mall/ticket/list', { paramModel: { userId, status: 0 } })).resultData,
    };
  }

  it('charges the coins for an order once, and issues one voucher for it', async () => {
    const me = as('13800000002');
    // The starting values are read first, because the checks at the end compare against them.
    const [coins, cards] = [await me.balance(), await me.cards()];
    const order = await me.order('云游戏畅玩周卡');
    expect(await me.issue(order)).not.toBe('success');
    expect(await me.pay(order)).toBe('deductSuccess');
    expect(await me.pay(order)).not.toBe('deductSuccess');
    // Issuing twice succeeds both times, yet the last line allows just one more voucher.
    expect([await me.issue(order), await me.issue(order)]).toEqual(['success', 'success']);
    // This order costs more than the coins left, so the balance falls by 300 for the first order
    // alone.
    expect(await me.pay(await me.order('商务人士深度体检套餐'))).not.toBe('deductSuccess');
    expect(await me.balance()).toBe(coins - 300);
    expect(await me.cards()).toHaveLength(cards.length + 1);
  });

  it.each(sampleLogins)('lets $name spend coins, whose balance is the sum of all changes', async ({ mobile }) => {
    const me = as(mobile);
    const account = await me.account();
    const { data: changes } = await me.send(`coin/getTradeRecords?id=${account.id}&limit=99`);
    // The sign of the type gives the direction and the amount has none: type -1 with amount 300
    // counts as -300.
    const sum = changes.reduce(
      (total: number, { tradeType: type, amount }: CoinChange) => total + Math.sign(type) * amount,
      0,
    );
    expect(account.balance).toBe(sum);
    expect(await me.pay(await me.order('云游戏畅玩周卡'))).toBe('deductSuccess');
  });

  it('refuses an expired voucher', async () => {
    const me = as('13800000002');
    const [{ id }] = await me.cards();
    // Fakes just `Date`, so the timers that the requests may need keep running.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 91 * 24 * 60 * 60 * 1000 });
    const use = () => me.send('mall/ticket/update', { id, remark: '' }, 'PUT');
    expect(await use()).toEqual({ message: '该卡券已过期' });
    vi.useRealTimers();
    // Back in the present the same voucher works, so the refused attempt didn't use it up.
    expect(await use()).toEqual({ message: 'success' });
  });

  it("protects people's orders, vouchers and coin records from others, and the company's coins from staff", async () => {
    const [me, other] = [as('13800000002'), as('13800000003')];
    expect(await other.pay(await me.order('云游戏畅玩周卡'))).not.toBe('deductSuccess');
    // A refusal has a `message` but no `resultData`, hence `undefined`.
    expect(await other.cards(me.staffId)).toBeUndefined();
    const [{ id }] = await me.cards();
    expect((await other.send('mall/ticket/update', { id }, 'PUT')).message).not.toBe('success');
    expect((await other.send(`coin/getTradeRecord/${sampleId('coinChange', 0)}`)).code).toBe(403);
    expect((await me.send('coin/updateBalance', { amount: 1, remark: '' })).code).toBe(403);
  });
});
