import { isJourneyKind } from '@shared/booking-kinds';
import { date, formatDate } from '@shared/dates';
import { type Yuan } from '@shared/money';
import { type PriceBreakdown } from '../../core/prices';

interface PriceLine {
  label: string;
  /** "¥1200", or "待确认". */
  amount: string;
  /** For how many it counts: "x2人". */
  times?: string;
}

interface PriceGroup {
  lines: PriceLine[];
  total?: PriceLine;
}

interface PriceCard {
  /** Stands beside the title. */
  note?: string;
  groups: PriceGroup[];
}

const unknown = '待确认';
const orderTotal = '订单总支出';

/** The lines of a price's breakdown. It puts the opener's nights in order where they lie. */
export function priceCard(breakdown: PriceBreakdown): PriceCard {
  breakdown.hotelPriceList?.sort((a, b) => date(a.checkInDate).diff(date(b.checkInDate)));
  if (breakdown.priceType === 1) return refundCard(breakdown);
  if (breakdown.priceType === 2) return changeCard(breakdown);
  return isJourneyKind(breakdown.tripType) ? ticketCard(breakdown) : stayCard(breakdown);
}

function ticketCard({ tripType, priceDetail }: PriceBreakdown): PriceCard {
  const { ticketPrice, tax, payPrice, peopleNum } = priceDetail ?? {};
  // Nothing is booked for free: here 0 is a price that the supplier has not named yet.
  const priced = (label: string, amount: Yuan, times?: string) =>
    Number(amount) ? { ...line(label, amount), times } : line(label, undefined);
  const persons = `x${peopleNum ?? 1}人`;
  const lines = [priced('票价', ticketPrice, persons)];
  if (tripType === 'plane') lines.push(priced('机建+燃油', tax, persons));
  return { groups: [{ lines, total: priced(orderTotal, payPrice) }] };
}

function stayCard({ hotelPriceList, customerNum, totalPrice }: PriceBreakdown): PriceCard {
  const times = `x${customerNum || 1}间`;
  const lines = (hotelPriceList ?? []).map(({ checkInDate, price }) => ({
    ...line(formatDate(checkInDate, 'MM月DD日'), price),
    times,
  }));
  const total = Number(totalPrice);
  return total > 0
    ? { groups: [{ lines, total: { label: orderTotal, amount: `¥${total.toFixed(2)}` } }] }
    : { note: `${lines.length}晚`, groups: [{ lines }] };
}

function refundCard({ tripType, priceDetail, isHistory }: PriceBreakdown): PriceCard {
  const fees = priceDetail ?? {};
  const ofFlight = (label: string, amount: Yuan) => (tripType === 'plane' ? [line(label, amount)] : []);
  const spent = {
    lines: [...ofFlight('改签手续费（已收不退）', fees.poundage), line('退票手续费(收取)', fees.poundage)],
    total: line(orderTotal, fees.payPrice),
  };
  const refunded = {
    lines: isJourneyKind(tripType)
      ? [
          line('应退票价', fees.ticketPrice),
          ...ofFlight('应收税费（燃油+机建）', fees.tax),
          line('应收退票手续费', fees.poundage),
        ]
      : [line('应退房费', fees.roomPrice), line('应收退订手续费', fees.poundage)],
    total: line('应退票款', fees.return),
  };
  return { groups: isHistory ? [refunded] : [spent, refunded] };
}

function changeCard({ priceDetail }: PriceBreakdown): PriceCard {
  const { ticketPrice, tax, poundage, payPrice } = priceDetail ?? {};
  const spent = [line('票价', ticketPrice), line('机建+燃油', tax), line('累计改签手续费', poundage)];
  const due = [
    line('应收票价差价', ticketPrice),
    line('应收税费差价（燃油+机建）', tax),
    line('应收本次改签手续费', poundage),
  ];
  return {
    groups: [
      { lines: spent, total: line(orderTotal, payPrice) },
      { lines: due, total: line('改签费用', poundage) },
    ],
  };
}

function line(label: string, amount: Yuan): PriceLine {
  const yuan = Number(amount ?? NaN);
  return { label, amount: Number.isNaN(yuan) ? unknown : `¥${yuan}` };
}
