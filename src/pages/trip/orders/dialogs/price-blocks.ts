// Nothing in the app uses this yet.
interface PriceRow {
  priceName?: string;
  /** For one person. */
  money?: number;
  personNum?: number;
}

/** What the caller wants to be shown. Amounts are yuan, and shown as they are. */
export interface PriceDetail {
  /** Set: the caller names every heading and total itself. */
  priceType?: unknown;
  titleName?: string;
  /** What was paid for the product that is given back. With it, this is a refund. */
  sumFee1?: number;
  priceList?: PriceRow[];
  total?: number;

  /** `priceName`, `isHotel`, `diffTime`, `roomPrice` and `payType` count without a `priceType`. */
  priceName?: string;
  isHotel?: boolean;
  /** Nights. */
  diffTime?: number;
  roomPrice?: unknown;
  /** 1: online. Anything else: at the hotel. */
  payType?: string | number;

  /** Replaces the `personNum` of all rows. The fields from here to `totalName` count with a `priceType`. */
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
  /** With its sign. */
  amount?: string;
  /** Persons or nights. */
  count?: string;
}

interface PriceBlock {
  kind: 'heading' | 'rows' | 'total';
  lines: Line[];
}

/** The card from top to bottom. */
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
