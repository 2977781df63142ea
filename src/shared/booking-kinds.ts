/** What can be booked. A new kind gets its line in `bookingKinds`; the compiler then lists what else it needs. */
export type BookingKind = 'plane' | 'train' | 'hotel';

interface KindFacts {
  /** Whether it leads from one place to another, with a ticket for each person. Else it is a stay. */
  isJourney: boolean;
  name: string;
  /** What is bought. */
  product: string;
  /** Who uses it. */
  traveller: string;
  /** In the icon font, without the "icon-" before it. */
  icon: string;
  /** An order's kind in the booking service, and in the main server's list of orders. */
  orderCategory: string;
  orderType: string;
}

/** All that host and packages say alike about a kind. The codes are spelled as the servers spell them. */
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

/** In the order in which they are offered. */
export const allKinds = Object.keys(bookingKinds) as BookingKind[];

export const isJourneyKind = (kind: BookingKind): kind is JourneyKind => bookingKinds[kind].isJourney;

/** The kind that has this code in a table by kinds; nothing for a code that none has. */
export function kindWith<Name extends string>(
  table: Readonly<Record<BookingKind, Readonly<Partial<Record<Name, unknown>>>>>,
  name: Name,
  code: unknown,
): BookingKind | undefined {
  return code == null ? undefined : allKinds.find((kind) => table[kind][name] === code);
}
