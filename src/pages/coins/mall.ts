import { Refusal } from '@shared/refusal';
import { type ECardStatus } from './mall.enums';

/** Something that the mall gives for coins. */
export interface Goods {
  id: string;
  name: string;
  /** In coins. */
  price: number;
  /** Addresses of its pictures: for a row, for a tile, across the page. */
  smallImg?: string;
  middleImg?: string;
  bigImg?: string;
  /** Usage notes, with "*" between them. */
  detail?: string;
  /** What to write into the remark when its card is used. */
  desc?: string;
  rkType?: number | string;
  /** Handed back when its card is issued. */
  type?: number | string;
}

/** What an exchange leaves in the wallet. The server calls it a ticket. */
export interface Card {
  id: string;
  goodsId: string;
  goodsName: string;
  endDate: string | number;
  status: ECardStatus;
}

export interface MallOrder {
  id: string;
  payPrice: number | string;
}

/** Fails for a reply that is no goods, so that no page opens on it. */
export function usageLines(goods: Goods | null): string[] {
  if (typeof goods?.detail !== 'string') throw new Error('The mall did not describe the goods.');
  return goods.detail.split('*');
}

/** Why the mall refuses. It says so in words for the user, or with a code such as "fail". */
export function refusal(reply: { message?: string } | null): Error {
  const reason = reply?.message ?? '';
  return /[一-鿿]/.test(reason) ? new Refusal(0, reason) : new Error(`The mall answered "${reason}".`);
}
