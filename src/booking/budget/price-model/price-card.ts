/*
 * Turns a price breakdown into the labelled texts of a price card. The kind of price picks one of
 * four builders, each of which returns groups of lines with an optional total. Amounts stay
 * numeric until they become a line, so that the builders can compare the sum of the parts with the
 * total and show any difference as a line of its own. An unknown amount is either left out or
 * shown as 待确认, but isn't counted as zero.
 */
import { isJourneyKind } from '@shared/booking-kinds';
import { date, formatDate } from '@shared/dates';
import { type Yuan, multiplyMoney, sumMoney } from '@shared/money';
import { type PriceBreakdown } from '../../core/prices';

interface PriceLine {
  label: string;
  /** A text such as ¥1200 or 待确认. */
  amount: string;
  /** The number of people or rooms, such as x2人. */
  times?: string;
}

interface PriceGroup {
  lines: PriceLine[];
  total?: PriceLine;
}

interface PriceCard {
  /** A text beside the title. */
  note?: string;
  groups: PriceGroup[];
}

const unknown = '待确认';
const orderTotal = '订单总支出';

/** Also sorts the caller's list of nights by date. */
export function priceCard(breakdown: PriceBreakdown): PriceCard {
  // Must run before `stayCard`, which lists the nights in array order.
  breakdown.hotelPriceList?.sort((a, b) => date(a.checkInDate).diff(date(b.checkInDate)));
  if (breakdown.priceType === 1) return refundCard(breakdown);
  if (breakdown.priceType === 2) return changeCard(breakdown);
  return isJourneyKind(breakdown.tripType) ? ticketCard(breakdown) : stayCard(breakdown);
}

function ticketCard({ tripType, priceDetail, note, totalLabel = orderTotal }: PriceBreakdown): PriceCard {
  const { ticketPrice, tax, payPrice, peopleNum } = priceDetail ?? {};
  // A price of 0 means that the supplier hasn't set the price yet.
  const priced = (label: string, amount: Yuan, times?: string) =>
    Number(amount) ? { ...line(label, amount), times } : line(label, undefined);
  const persons = `x${peopleNum ?? 1}人`;
  const lines = [priced('票价', ticketPrice, persons)];
  if (tripType === 'plane') lines.push(priced('机建+燃油', tax, persons));
  // Without both prices the difference would mean nothing, so no line is added. Otherwise (1200.5
  // + 70) x 2 = 2541, and a payPrice of 2561 gives 其他费用 ¥20. The tax counts only for a flight, as
  // only a flight has a line for it. The empty label isn't shown, because `restOf` reads just the
  // amount.
  if (Number(ticketPrice) && Number(payPrice)) {
    const forAll = multiplyMoney(sumMoney([ticketPrice, tripType === 'plane' ? tax : 0]), peopleNum ?? 1);
    lines.push(...restOf(payPrice, [['', forAll]]));
  }
  return { note, groups: [{ lines, total: priced(totalLabel, payPrice) }] };
}

function stayCard({ hotelPriceList, customerNum, totalPrice, totalLabel = orderTotal }: PriceBreakdown): PriceCard {
  const times = `x${customerNum || 1}间`;
  const lines = (hotelPriceList ?? []).map(({ checkInDate, price }) => ({
    ...line(formatDate(checkInDate, 'MM月DD日'), price),
    times,
  }));
  // A missing total becomes NaN, which fails the comparison like 0 does. The card then shows the
  // number of nights instead of a total.
  const total = Number(totalPrice);
  return total > 0
    ? { groups: [{ lines, total: line(totalLabel, total) }] }
    : { note: `${lines.length}晚`, groups: [{ lines }] };
}

function refundCard({ tripType, priceDetail, isHistory }: PriceBreakdown): PriceCard {
  const { ticketPrice, roomPrice, tax, poundage, payPrice, return: returned } = priceDetail ?? {};
  const isStay = !isJourneyKind(tripType);
  // What was paid beyond the refund fee is the cost of earlier changes: 175 - 75 = 100. A
  // difference of 0 becomes undefined below, so that `groupOf` drops the line.
  const forChanges = isStay ? undefined : without(payPrice, poundage);
  const spent = groupOf(
    [
      ['改签手续费(已收不退)', forChanges || undefined],
      ['退票手续费(收取)', poundage],
    ],
    [orderTotal, payPrice],
  );
  // The fee is negative here because it reduces the refund: 750 + 80 - 75 = 755.
  const refunded = groupOf(
    [
      isStay ? ['应退房费', roomPrice] : ['应退票价', ticketPrice],
      ['应退税费（燃油+机建）', tripType === 'plane' ? tax : undefined],
      [isStay ? '应收退订手续费' : '应收退票手续费', minus(poundage)],
    ],
    ['应退票款', returned],
  );
  return { groups: isHistory ? [refunded] : [spent, refunded] };
}

/**
 * If `payPrice` covers the whole new ticket, the card lists the ticket's price, otherwise only the extra cost of the
 * change.
 */
function changeCard({ tripType, priceDetail }: PriceBreakdown): PriceCard {
  const { ticketPrice, tax, poundage, payPrice } = priceDetail ?? {};
  const taxes = tripType === 'plane' ? tax : undefined;
  // With a ticket of 870 and taxes of 80, a payPrice of 1025 leaves a fee of 75, so it covers the
  // ticket. A payPrice of 123 gives -827, so the card shows 123 - 75 = 48 as the difference in
  // price.
  const fees = without(payPrice, sumMoney([ticketPrice, taxes]));
  if (Number(ticketPrice) && fees !== undefined && fees >= 0) {
    const lines: NamedAmount[] = [
      ['票价', ticketPrice],
      ['机建+燃油', taxes],
      ['改签手续费', fees],
    ];
    return { groups: [groupOf(lines, [orderTotal, payPrice])] };
  }
  const lines: NamedAmount[] = [
    ['应收差价（票价+税费）', without(payPrice, poundage)],
    ['应收本次改签手续费', poundage],
  ];
  return { groups: [groupOf(lines, ['改签费用', payPrice])] };
}

type NamedAmount = [label: string, amount: Yuan];

const minus = (amount: Yuan) => (amount == null ? undefined : sumMoney([-Number(amount)]));

/**
 * Unknown if either amount is unknown, so a missing fee can't pass for a fee of 0.
 */
const without = (amount: Yuan, part: Yuan) =>
  amount == null || part == null ? undefined : sumMoney([amount, minus(part)]);

/** The lines for the known amounts, and one more if their sum isn't the total. */
function groupOf(amounts: readonly NamedAmount[], [totalLabel, total]: NamedAmount): PriceGroup {
  // Keeps an amount of 0, which shows as ¥0.
  const known = amounts.filter(([, amount]) => amount != null);
  const lines = known.map(([label, amount]) => line(label, amount));
  return { lines: [...lines, ...restOf(total, known)], total: line(totalLabel, total) };
}

function restOf(total: Yuan, known: readonly NamedAmount[]): PriceLine[] {
  // Without known lines, the rest would merely repeat the total. Negative parts raise the rest: a
  // refund of 755 with only a fee of -75 leaves 830.
  const rest = known.length && total != null ? sumMoney([total, ...known.map(([, amount]) => -Number(amount))]) : 0;
  return rest ? [line(rest > 0 ? '其他费用' : '优惠及已退回', rest)] : [];
}

function line(label: string, amount: Yuan): PriceLine {
  // `Number(null)` is 0, so without NaN a null amount would show as ¥0 instead of 待确认.
  const yuan = Number(amount ?? NaN);
  return { label, amount: Number.isNaN(yuan) ? unknown : `${yuan < 0 ? '-' : ''}¥${Math.abs(yuan)}` };
}
