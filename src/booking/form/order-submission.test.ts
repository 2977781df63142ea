/*
 * Follows an order from the tap to the payment, with mocks for the modals, the payment and the
 * booking data. A typical test arranges the answers, opens a submission, taps, and then compares
 * which modals were asked with which reasons reached `create`. The mocks are shared by the whole
 * file and get their defaults anew before each test, so a test overrides only what it is about.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type AnyPageHandle, Overlays, PageStack } from '@app/navigation';
import { EventBus } from '@shared/event-bus';
import { GivenUp, Work, failIfGivenUp } from '@shared/work';
import { PayPageService } from '../../pay/pay-page.service';
import { EBudgetType } from '../core/booking.enums';
import { ConfigService } from '../core/config.service';
import { offerRefused } from '../core/offer-topics';
import { type OrderForm, OrderSubmission, type ReadyOrder } from './order-submission';

const [create, pay, alert, toast, getBudgetDetail, getCurrentUserInfo, findTickets, upToDate] = Array.from(
  { length: 8 },
  () => vi.fn(),
);
/** `answers` has the user's answer in each modal, by the name of its page. `asked` has the modals that were opened. */
let answers: Record<string, unknown>;
/**
 * The order of the names matters too: the budget is asked about before the reason.
 */
let asked: string[];

// The reset also removes implementations, so the defaults have to be set after it.
beforeEach(() => {
  vi.resetAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  answers = { BudgetPage: true, PremiumReasonPage: { premiumId: 'late', premiumStr: '临时出行' } };
  asked = [];
  create.mockResolvedValue({ tradeId: 'trade' });
  // This is the budget of one traveller. With the three people of `order`, the limit is 3 × 1000.2
  // = 3000.6.
  getBudgetDetail.mockResolvedValue({ price: 1000.2 });
  getCurrentUserInfo.mockResolvedValue({ companyInfo: { budgetType: EBudgetType.DETAIL } });
  // The answer is looked up when the modal opens, so a test can still change `answers` before the
  // tap. A missing answer gives `data: undefined`, which the submission takes as a cancellation.
  const modal = ({ name }: AnyPageHandle) => (asked.push(name), { closed: Promise.resolve({ data: answers[name] }) });
  TestBed.configureTestingModule({
    providers: [
      { provide: Overlays, useValue: { modal, alert, toast, loading: () => ({ close: () => {} }) } },
      { provide: PageStack, useValue: { pages: [], push: () => {} } },
      { provide: PayPageService, useValue: { pay } },
      { provide: ConfigService, useValue: { getBudgetDetail, getCurrentUserInfo, findTickets } },
    ],
  });
});

/**
 * The default ids give the order a budget. The constructor already requests it, so the reply of
 * `getBudgetDetail` must be arranged before this call.
 */
const open = (form?: Partial<OrderForm>) =>
  TestBed.runInInjectionContext(() => new OrderSubmission({ orderType: 'train', tripId: 't', detailId: 'd', ...form }));
const order = (total: number, more?: Partial<ReadyOrder>) => () => ({ total, personNum: 3, create, ...more });
/**
 * Has one entry for each call of `create`, so it also shows how many orders were sent. `ID:`
 * stands for an order without a reason.
 */
const reasonsSent = () =>
  create.mock.calls.map(([{ overSpendsType, overSpendsDesc }]) => `${overSpendsType}:${overSpendsDesc}`);
const both = ['BudgetPage', 'PremiumReasonPage'];

// The columns are the rest of the test's name, the total in yuan, a change to the defaults, the
// modals expected and the reasons sent.
it.each<[string, number, () => unknown, string[], string[]]>([
  ['that is equal to the budget for three people is sent', 3000.6, () => {}, [], ['ID:']],
  ['that is a fen above the budget needs a reason', 3000.61, () => {}, both, ['ID:late']],
  [
    "above the budget can have a reason in the user's own words",
    4000,
    () => (answers['PremiumReasonPage'] = { premiumId: '', premiumStr: '陪同客户' }),
    both,
    ['DESCRIPTION:陪同客户'],
  ],
  ["isn't sent if the user cancels at the budget", 4000, () => (answers['BudgetPage'] = false), ['BudgetPage'], []],
  ["isn't sent if the user cancels at the reason", 4000, () => delete answers['PremiumReasonPage'], both, []],
  [
    'of a company without budgets is sent',
    4000,
    () => getCurrentUserInfo.mockResolvedValue({ companyInfo: {} }),
    [],
    ['ID:'],
  ],
  [
    "of a user whose data couldn't be loaded is sent",
    4000,
    () => getCurrentUserInfo.mockRejectedValue(new Error()),
    [],
    ['ID:'],
  ],
])('an order %s', async (_, total, arrange, questions, sent) => {
  arrange();
  const submission = open();
  await submission.submit(order(total));
  expect([asked, reasonsSent()]).toEqual([questions, sent]);
  // `alreadySubmit` stays false after a cancellation, so the user can tap again.
  expect([submission.isLoading, submission.alreadySubmit]).toEqual([false, sent.length > 0]);
});

it("isn't sent if the budget couldn't be loaded, and the next tap loads it again", async () => {
  // The rejection has to last: the constructor makes the first request, so a rejection for a
  // single call could be used up before the tap.
  getBudgetDetail.mockRejectedValue({ msg: '预算暂不可用' });
  const submission = open();
  await submission.submit(order(500));
  expect([asked, reasonsSent(), toast.mock.calls]).toMatchObject([[], [], [[{ message: '预算暂不可用' }]]]);
  getBudgetDetail.mockResolvedValue({ price: 1000 });
  await submission.submit(order(500));
  expect([asked, reasonsSent()]).toEqual([[], ['ID:']]);
});

it('has no budget if it belongs to no trip', async () => {
  // A total of 4000 would exceed the limit of 3000.6, so the missing questions show that no budget
  // was applied.
  await open({ detailId: '' }).submit(order(4000));
  expect([asked, reasonsSent()]).toEqual([[], ['ID:']]);
});

it("asks for no reason if the form's last check fails", async () => {
  // `mayContinue` runs between the two modals, so the budget is still asked about but the reason
  // isn't.
  await open().submit(order(4000, { mayContinue: () => false }));
  expect([asked, reasonsSent()]).toEqual([['BudgetPage'], []]);
});

describe('with travellers who are checked again before the order', () => {
  // `keep` returns false if fewer than two travellers remain, and the submission then shows the
  // note and stops.
  const people = { upToDate, staffIds: ['s1', 's2'], keep: (ids: readonly string[]) => ids.length === 2 };
  // Imitates the two steps of `findTickets`: its promise gives a function, and only calling that
  // function asks the user whom to book.
  const toBook = (travellerIds: string[], travellerNote?: string) => async () => ({ travellerIds, travellerNote });
  // `void` is needed because Vitest calls a function returned by `beforeEach` as a cleanup, and a
  // mock is a function.
  beforeEach(() => void findTickets.mockResolvedValue(toBook(people.staffIds)));

  it.each<[string, () => unknown, string[]]>([
    ["a traveller's document has changed", () => upToDate.mockResolvedValueOnce('证件已变更'), ['证件已变更']],
    ['a traveller already has a ticket', () => findTickets.mockResolvedValueOnce(toBook(['s1'], '已预订')), ['已预订']],
    ["the user doesn't want a second ticket", () => findTickets.mockResolvedValueOnce(async () => undefined), []],
  ])('an order waits for another tap if %s', async (_, arrange, alerts) => {
    // These replies hold for one call, so the second tap meets the defaults and its order goes
    // through.
    arrange();
    const submission = open({ people });
    await submission.submit(order(500));
    expect([reasonsSent(), alert.mock.calls.map(([{ subTitle }]) => subTitle)]).toEqual([[], alerts]);
    await submission.submit(order(500));
    expect([reasonsSent(), findTickets.mock.calls.at(-1)]).toEqual([
      ['ID:'],
      [{ tripId: 't', detailId: 'd' }, ['s1', 's2']],
    ]);
  });

  it('checks for new bookings again after the questions about the budget', async () => {
    // An order of 4000 is over the budget, so the travellers are checked twice. The first check
    // passes, and the second, after both modals, stops the order. An order within the budget would
    // be checked only once.
    findTickets.mockResolvedValueOnce(toBook(people.staffIds)).mockResolvedValueOnce(async () => undefined);
    await open({ people }).submit(order(4000));
    expect([asked, reasonsSent()]).toEqual([both, []]);
  });

  it("doesn't look for tickets outside a trip", async () => {
    await open({ people, tripId: '' }).submit(order(500));
    expect([findTickets.mock.calls, reasonsSent()]).toEqual([[], ['ID:']]);
  });
});

describe('while the budget is still loading', () => {
  let arrive: (budget: { price: number }) => void;
  // Each request gets the same promise, which stays open until the test calls `arrive`.
  beforeEach(() => void getBudgetDetail.mockReturnValue(new Promise((resolve) => (arrive = resolve))));

  it('waits for the budget, and sends one order after several taps', async () => {
    const submission = open();
    const taps = [submission.submit(order(500)), submission.submit(order(500))];
    // The user's data is requested just before the submission waits for the budget, so from here
    // on the tap is known to have come that far.
    await vi.waitFor(() => expect(getCurrentUserInfo).toHaveBeenCalled());
    arrive({ price: 500 });
    await Promise.all(taps);
    // The second tap was ignored because the first was still running; this third one is ignored
    // because `alreadySubmit` is true.
    await submission.submit(order(500));
    expect([asked, reasonsSent()]).toEqual([[], ['ID:']]);
    expect(pay.mock.calls).toMatchObject([[{ tradeId: 'trade', orderType: 'train', personNum: 3 }]]);
  });

  it('sends no order after the user has gone back', async () => {
    const page = { isGone: false };
    const tap = new Work(page).run(() => open().submit(order(500)));
    // The page goes before the budget arrives, so the tap is still under way when its page
    // disappears.
    page.isGone = true;
    arrive({ price: 500 });
    await tap;
    expect(create).not.toHaveBeenCalled();
  });
});

// The last column is the number of payments after a second tap: 1 if the order could be sent
// again, 0 if it may already exist and stays blocked.
it.each<[string, unknown, RegExp[], number]>([
  ['can be sent again after a refusal', { code: 1, msg: '已售罄' }, [/^提交订单失败，请重新提交！$/], 1],
  [
    'can be sent again after a refusal that was shown in an alert',
    new HttpErrorResponse({ status: 500, error: { code: 501 } }),
    [],
    1,
  ],
  ["isn't sent twice after the connection broke", new HttpErrorResponse({ status: 0 }), [/可能已经成功/], 0],
  ["isn't sent twice after a gateway timeout", new HttpErrorResponse({ status: 504 }), [/可能已经成功/], 0],
  ["isn't sent twice after the server broke off", new HttpErrorResponse({ status: 502 }), [/可能已经成功/], 0],
  ['can be sent again if it was never sent, because the tap had timed out', new GivenUp(), [/可能已经成功/], 1],
])('an order %s', async (_, error, alerts, paid) => {
  alert.mockReturnValue({ closed: Promise.resolve(), close: () => {} });
  // Only the first call fails. A second order, if it is let through, gets the default `tradeId`.
  create.mockImplementationOnce(async () => {
    failIfGivenUp();
    throw error;
  });
  const searchAgain = vi.fn();
  TestBed.inject(EventBus).subscribe(offerRefused, searchAgain, TestBed.inject(DestroyRef));
  const submission = open();
  await submission.submit(order(1));
  // This is checked before the second tap. `GivenUp` is the exception to `paid`: the order may be
  // sent again, but no refusal is published, because the service never refused it.
  expect(searchAgain, 'only a refusal is news of the offer').toHaveBeenCalledTimes(error instanceof GivenUp ? 0 : paid);
  expect(alert.mock.calls.map(([{ subTitle }]) => subTitle)).toEqual(alerts.map((text) => expect.stringMatching(text)));
  await submission.submit(order(1));
  expect(pay).toHaveBeenCalledTimes(paid);
});
