/** To add a kind, also add it to `bookingKinds`. The compiler then shows what else is missing. */
export type BookingKind = 'plane' | 'train' | 'hotel';

interface KindFacts {
  /** True for a journey, with a ticket for each person. False for a hotel stay. */
  isJourney: boolean;
  name: string;
  /** What the user buys, such as 机票. */
  product: string;
  /** The word for a person who travels or stays, such as 乘机人. */
  traveller: string;
  /** Name in the icon font, without the prefix "icon-". */
  icon: string;
  /** The code of this kind in the booking service. `orderType` is its code in the main server's list of orders. */
  orderCategory: string;
  orderType: string;
}

/** Used by the host app and by the booking and pay packages. */
export const bookingKinds = {
  plane: {
    isJourney: true,
    name: '飞机',
    product: '机票',
    traveller: '乘机人',
    icon: 'plane',
    orderCategory: 'FLIGHT',
    orderType: 'flight',
  },
  train: {
    isJourney: true,
    name: '火车',
    product: '火车票',
    traveller: '乘车人',
    icon: 'train',
    orderCategory: 'TRAIN',
    orderType: 'train',
  },
  hotel: {
    isJourney: false,
    name: '酒店',
    product: '酒店',
    traveller: '入住人',
    icon: 'hotle',
    orderCategory: 'HOTEL',
    orderType: 'hotel',
  },
} as const satisfies Record<BookingKind, KindFacts>;

type Kinds = typeof bookingKinds;

export type JourneyKind = { [Kind in BookingKind]: Kinds[Kind]['isJourney'] extends true ? Kind : never }[BookingKind];

/** All kinds, in the order in which the app offers them. */
export const allKinds = Object.keys(bookingKinds) as BookingKind[];

export const isJourneyKind = (kind: BookingKind): kind is JourneyKind => bookingKinds[kind].isJourney;

/** The kind whose entry in `table` has this code in the field `name`. */
export function kindWith<Name extends string>(
  table: Readonly<Record<BookingKind, Readonly<Partial<Record<Name, unknown>>>>>,
  name: Name,
  code: unknown,
): BookingKind | undefined {
  return code == null ? undefined : allKinds.find((kind) => table[kind][name] === code);
}
