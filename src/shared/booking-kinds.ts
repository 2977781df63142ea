/**
 * The kinds of bookings. To add a kind, add it here and in `bookingKinds`. The compiler then shows what else is
 * missing.
 */
export type BookingKind = 'plane' | 'train' | 'hotel';

interface KindFacts {
  /** Whether the booking is a journey with a ticket for each person. Otherwise it is a stay. */
  isJourney: boolean;
  name: string;
  /** The name of what the user buys, such as 机票. */
  product: string;
  /** The name of a person who travels or stays, such as 乘机人. */
  traveller: string;
  /** Name in the icon font, without the prefix "icon-". */
  icon: string;
  /**
   * `orderCategory` is the code of this kind in the booking service, `orderType` the code in the main server's list of
   * orders.
   */
  orderCategory: string;
  orderType: string;
}

/**
 * Names and codes of each kind, for the host app and its packages (booking, pay, car). The codes are spelled as the
 * servers spell them.
 */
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

/** The kind whose entry in `table` has this code in the field `name`. Undefined if no kind has the code. */
export function kindWith<Name extends string>(
  table: Readonly<Record<BookingKind, Readonly<Partial<Record<Name, unknown>>>>>,
  name: Name,
  code: unknown,
): BookingKind | undefined {
  return code == null ? undefined : allKinds.find((kind) => table[kind][name] === code);
}
