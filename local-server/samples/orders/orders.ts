/*
 * Builds the sample orders, from the items of sample trips and from a list of sketches without a
 * trip. Both paths make an offer and travellers and end in `ordersInState`, which splits the
 * booking into orders and lets a story turn each into its history. After the orders are stored,
 * `addSampleTrades` groups them by `tradeId` and creates the matching trades.
 */
import { EPayType } from '@models/trip/invoice.enums';
import { EOrderStatus, ETripType } from '@models/trip/trip.enums';
import { EPaymentMethod } from '../../../src/pay/client/payment-method';
import { type Database, samplesOf, type Stored } from '../../core/database';
import { chinaTime, daysAgo, sampleId } from '../../core/samples';
import { tradeFor } from '../../rules/orders/booking';
import { isPersonal, ordersOf } from '../../rules/orders/order';
import { openTrade } from '../../rules/pay/trades';
import { type Booking, type Offer, type Order, orders, State, type Traveller } from '../../tables/orders';
import { moneyAccounts, type Payment, trades } from '../../tables/pay';
import { type Item } from '../../tables/trips/plans';
import { codeOf, kilometres, nightPrice } from '../../world/cities';
import { type Category } from '../../world/products';
import { people, yunling } from '../people';
import { sampleTrips } from '../trips/trips';
import { sampleFlight, sampleStay, sampleTrain } from './offers';
import { stories, type StoryName } from './stories';

type Sample = Order & Partial<Stored>;

const sampleOrders = (): Sample[] => [...ordersOfTrips(), ...freeOrders()];

/**
 * The orders of 林晓舟 that belong to no trip, one for each state that the app's pages distinguish. "已确认 3" is for three
 * travellers.
 */
const sketches: Record<Category, (StoryName | `${StoryName} ${2 | 3}`)[]> = {
  flight: [
    '待支付 2',
    '价格变动',
    '确认中',
    '已确认',
    '已确认 3',
    '待改签',
    '改签中',
    '已改签',
    '改签被拒',
    '退订中',
    '已退未读',
    '已退',
    '退票被拒',
    '失败',
    '已取消',
    '已过期',
    '已过期 2',
  ],
  train: [
    '待支付 3',
    '确认中',
    '已确认',
    '已确认 3',
    '退订中',
    '已退未读',
    '已退',
    '退票被拒',
    '失败',
    '已取消',
    '已过期',
    '已过期 2',
    '待支付',
    '已确认 2',
    '已退 2',
    '待出票 2',
    '待改签',
    '改签确认中',
    '改签中',
    '已改签',
  ],
  hotel: [
    '待支付 2',
    '确认中',
    '已确认',
    '已确认 3',
    '不可退',
    '退订中',
    '已退',
    '已退订',
    '退票被拒',
    '退房被拒',
    '失败',
    '已取消',
    '已过期',
  ],
};

/**
 * Used in turn, so the seventh order of a category goes to the first city again.
 */
const destinations: Record<Category, string[]> = {
  flight: ['北京', '深圳', '成都', '广州', '西安', '重庆'],
  train: ['上海', '南京', '武汉', '合肥', '福州', '北京'],
  hotel: ['北京', '上海', '深圳', '成都', '南京', '厦门'],
};

function freeOrders(): Sample[] {
  return (['flight', 'train', 'hotel'] as const).flatMap((category, kind) => {
    const own = sketches[category].map((sketch) => ({ sketch, booker: '林晓舟' }));
    // 周明轩 has booked one order for himself and 林晓舟, so the lists "booked by me" and "I travel" differ.
    return [...own, { sketch: '已确认 2', booker: '周明轩' }].flatMap(({ sketch, booker }, at) => {
      // "已确认 3" splits into the story and its number of travellers, which is 1 if left out.
      const [story, count = '1'] = sketch.split(' ');
      // The set removes the booker's second mention, so the count is always of different people.
      // The booker stays first, as `ordersInState` requires.
      const names = [...new Set([booker, '林晓舟', '李娜娜', '张伟'])].slice(0, Number(count));
      const booking = { ...freeOffer(category, at), travellers: names.map(travellerCalled) };
      // The third digit is the category and the rest the position: the first flight is 8010000001.
      // A sketch inserted in the middle renumbers those after it.
      const number = `80${kind + 1}${String(at + 1).padStart(7, '0')}`;
      return ordersInState(story as StoryName, booking, yunling, number, daysAgo(1 + at / 2));
    });
  });
}

function freeOffer(category: Category, at: number): Offer {
  const cities = destinations[category];
  const [from, to] = [codeOf('杭州'), codeOf(cities[at % cities.length])];
  // Departures are at least 3 days ahead, between 8:00 and 17:00.
  const route = { from, to, time: chinaTime(3 + at, 8 + (at % 10)) };
  const distance = kilometres(from, to);
  // Flight prices rise in steps of 10 yuan, so 1120 km cost 940. Train prices on the next line
  // move in half yuan: 600 km cost 330.
  if (category === 'flight') return sampleFlight(route, 20 + at, 380 + Math.round(distance / 20) * 10);
  if (category === 'train') return sampleTrain(route, 20 + at, Math.round(distance * 1.1) / 2);
  const nights = 1 + (at % 3);
  // Stays last 1 to 3 nights. A night price of 500 gives 438 × 3 + 20 = 1334 for three.
  return sampleStay(to, chinaTime(3 + at, 14), nights, at, (nightPrice(to) - 62) * nights + 20);
}

/**
 * Items in a state not listed here get no order.
 */
const storiesOfItems: Partial<Record<EOrderStatus, StoryName>> = {
  [EOrderStatus.WAIT_PAYMENT]: '待支付',
  [EOrderStatus.WAIT_TICKET]: '确认中',
  [EOrderStatus.SUCCESS]: '已确认',
  [EOrderStatus.DEAL_DONE]: '已确认',
  [EOrderStatus.FAILED]: '失败',
};

function ordersOfTrips(): Sample[] {
  return sampleTrips().flatMap(({ plan, items }) =>
    items.flatMap(({ detail }, at) => {
      const story = storiesOfItems[detail.reserveStatus];
      if (!plan || !story) return [];
      const { companyId } = plan.submitterSnapshot;
      // The snapshot holds only the company's id, so its name is found by building the id of each
      // person's company. The company must have someone in `people`.
      const company = people.find((person) => sampleId('company', person.company) === companyId)!.company;
      // The id from the snapshot replaces the one from `travellerCalled`, which is always built
      // for `yunling` and would be wrong for another company's trip.
      const booking = {
        ...{ ...offerFor(detail, at, plan.staffListSnapshot.length), tripId: plan.id, tripDetailId: detail.id },
        travellers: plan.staffListSnapshot.map(({ id, name }) => ({ ...travellerCalled(name), id })),
      };
      const number = detail.orderNo ?? `${plan.planNo}${String(at).padStart(2, '0')}`;
      // The initial value means that no way to pay was chosen. As `undefined` it lets `paid` in
      // the stories fall back to company payment.
      const payType = detail.payType === EPayType.INITIAL_VALUE ? undefined : detail.payType;
      return ordersInState(story, booking, company, number, plan.updatedAt!, payType);
    }),
  );
}

/** The offer that each of the travellers has booked. */
function offerFor({ type, budgetInfo, budget, expenditure }: Item['detail'], at: number, travellers: number): Offer {
  const { rawDepartPlace: from, rawArrPlace: to, leaveDate: time, trafficType } = budgetInfo;
  // Without expenditure the first part is 0, so the price becomes 85% of the budget: 2000 for two
  // travellers gives 850 each.
  const total = expenditure / travellers || Math.round((budget / travellers) * 0.85);
  // Items without a route or time are treated as stays, which need a city and a check-in date.
  if (!from || !to || !time) {
    return sampleStay(budgetInfo.rawCity!, budgetInfo.checkInDate!, budgetInfo.duringDays || 1, at, total);
  }
  // `leaveDate` is the arrival of the outbound journey, or the departure of the return journey.
  const route = { from, to, time, isArrival: type === ETripType.OUT_TRIP };
  return (trafficType === 1 ? sampleFlight : sampleTrain)(route, at, total);
}

/**
 * The name must occur in `people`. The fixed number equals the one that `cardOf` derives for the
 * same person; the others end in the last four digits of the mobile number, which brings them to
 * 18 characters.
 */
function travellerCalled(name: string): Traveller {
  const { mobile } = people.find((person) => person.name === name)!;
  const certNumber = name === '林晓舟' ? '330106199203150027' : `33010619880520${mobile.slice(-4)}`;
  return { id: sampleId('staff', yunling, name), name, phone: mobile, certType: 'ID', certNumber };
}

const hour = 60 * 60 * 1000;

/** The first traveller has made the booking. Unpaid orders are new, so they can still be paid. */
function ordersInState(
  story: StoryName,
  booking: Omit<Booking, 'contact'>,
  company: string,
  number: string,
  bookedAt: Date,
  payType?: EPayType,
): Sample[] {
  // Contact and booker are taken from the first traveller, so the order of travellers matters.
  const [{ id, name, phone }] = booking.travellers;
  const booker = { id, companyId: sampleId('company', company) };
  // The trade id depends on the number alone, so the orders of one booking share a trade. Later
  // records of a story are an hour apart, while unpaid ones are dated now.
  return ordersOf({ ...booking, contact: { name, phone } }, booker, number, sampleId('trade', number)).flatMap(
    (order) =>
      stories[story]({ ...order, payType }).map((record, step) => ({
        ...record,
        createdAt: isUnpaid(record) ? new Date() : new Date(bookedAt.getTime() + step * hour),
      })),
  );
}

const isUnpaid = ({ status }: Order) => status === State.WAIT_CONFIRM || status === State.WAIT_CHANGE;

/** Unpaid bookings expire as usual. */
function addSampleTrades(db: Database): void {
  // Orders without a `tradeId` are left out.
  const byTrade = new Map<string, Order[]>();
  for (const order of db.table(orders).find()) {
    if (order.tradeId) byTrade.set(order.tradeId, [...(byTrade.get(order.tradeId) ?? []), order]);
  }
  for (const all of byTrade.values()) {
    // The first order decides for the whole trade. Unpaid ones open a live trade; those no longer
    // payable but still in `WAIT_PAY` get a closed one; the rest count as paid, even if refunded
    // since.
    const [first] = all;
    const trade = tradeFor(db, all);
    if (isUnpaid(first)) openTrade(db, trade);
    else if (first.payStatus === State.WAIT_PAY) {
      db.table(trades).create({ ...trade, status: 'TRADE_CLOSED', endsAt: null });
    } else {
      db.table(trades).create({ ...trade, status: 'WAIT_PAYEE_DELIVER', endsAt: null, payment: paymentOf(db, first) });
    }
  }
}

function paymentOf(db: Database, order: Order): Payment {
  if (isPersonal(order)) return { mode: EPaymentMethod.ALIPAY, isPersonal: true };
  const mode = EPaymentMethod.CORP_FINANCE;
  // Status 1 skips the company's old prepaid account. The accounts must already be in the table,
  // otherwise `accountId` is undefined.
  const account = db.table(moneyAccounts).first({ companyId: order.companyId, type: mode, status: 1 });
  return { mode, accountId: account?.id, isPersonal: false };
}

export const orderSamples = samplesOf(orders, sampleOrders, addSampleTrades);
