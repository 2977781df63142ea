// Nothing in the app uses this yet.

interface PriceRow {
  priceName?: string;
  /** The price for one person. */
  money?: number;
  personNum?: number;
}

/** Amounts are in yuan. */
export interface PriceDetail {
  /** If set, the dialog only uses the caller's own headings and labels. */
  priceType?: unknown;
  titleName?: string;
  /** The price of a refunded product. With this price, the dialog shows a refund. */
  sumFee1?: number;
  priceList?: PriceRow[];
  total?: number;

  /** The fields from here to `payType` are ignored if `priceType` is set. */
  priceName?: string;
  isHotel?: boolean;
  /** The number of nights. */
  diffTime?: number;
  roomPrice?: unknown;
  /** 1 for payment online, otherwise the guest pays at the hotel. */
  payType?: string | number;

  /**
   * Replaces the `personNum` of all rows. The fields from here to `totalName` are ignored unless `priceType` is set.
   */
  passengerNum?: number;
  realPriceName?: string;
  actualCost?: number;
  secondTitle?: string;
  secondPriceList?: PriceRow[];
  payName?: string;
  payNum?: number;
  totalName?: string;
}

interface Line {
  name?: string;
  /** With the currency sign. */
  amount?: string;
  /** The number of persons or nights. */
  count?: string;
}

interface PriceBlock {
  kind: 'heading' | 'rows' | 'total';
  lines: Line[];
}

export function priceBlocksOf(detail: PriceDetail): PriceBlock[] {
  return (detail.priceType ? namedByCaller(detail) : standard(detail)).filter((block) => !!block);
}

function standard(detail: PriceDetail) {
  const { sumFee1, titleName, priceName, isHotel, diffTime, roomPrice, payType } = detail;
  const prices = rows([...refundRow(detail), ...priceRows(detail.priceList)]);
  const nights = isHotel ? `共${diffTime ?? ''}晚` : undefined;
  const sum = yuan('¥', detail.total);

  if (roomPrice && !isHotel) return [prices];
  if (roomPrice) {
    return [
      heading('订单总价明细', nights),
      prices,
      total(`${payType}` === '1' ? '在线支付总额' : '到店支付总额', sum),
    ];
  }
  return [
    heading(sumFee1 ? '退款明细' : titleName || '订单总价明细', nights),
    prices,
    !isHotel && total(sumFee1 ? '退款总额' : priceName || '总计', sum),
  ];
}

function namedByCaller(detail: PriceDetail) {
  const { passengerNum, realPriceName, secondTitle, secondPriceList, payName } = detail;
  return [
    heading(detail.titleName),
    rows([...refundRow(detail), ...priceRows(detail.priceList, passengerNum)]),
    !!realPriceName && total(realPriceName, yuan('￥', detail.actualCost)),
    !!secondTitle && heading(secondTitle),
    !!secondPriceList && rows(priceRows(secondPriceList, passengerNum)),
    !!payName && rows([{ name: payName, amount: yuan('￥', detail.payNum) }]),
    total(detail.totalName, yuan('￥', detail.total)),
  ];
}

const yuan = (sign: '¥' | '￥', amount: number | undefined) => `${sign}${amount ?? ''}`;

const heading = (name?: string, count?: string): PriceBlock => ({ kind: 'heading', lines: [{ name, count }] });
const rows = (lines: Line[]): PriceBlock => ({ kind: 'rows', lines });
const total = (name: string | undefined, amount: string): PriceBlock => ({ kind: 'total', lines: [{ name, amount }] });

const refundRow = ({ sumFee1 }: PriceDetail): Line[] =>
  sumFee1 ? [{ name: '退订产品购买额', amount: yuan('¥', sumFee1) }] : [];

function priceRows(list: PriceRow[] | undefined, persons?: number): Line[] {
  return (list ?? []).map(({ priceName, money, personNum }) => ({
    name: priceName,
    amount: yuan('￥', money),
    count: `×${persons || (personNum ?? '')}人`,
  }));
}
