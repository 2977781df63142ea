import { Refusal } from '@shared/refusal';
import { type ECardStatus } from './mall.enums';

/** An item that users get for coins. */
export interface Goods {
  id: string;
  name: string;
  /** In coins. */
  price: number;
  /** URLs of the pictures for a list row, a tile and the full width of the page. */
  smallImg?: string;
  middleImg?: string;
  bigImg?: string;
  /** Usage notes, separated by "*". */
  detail?: string;
  /** Says what the user must enter as remark to use the voucher. */
  desc?: string;
  rkType?: number | string;
  /** The mall needs this value again to issue the voucher. */
  type?: number | string;
}

/** The voucher that a user gets for coins. The server calls it a ticket. */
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

/** Throws if the reply isn't an item, so the page doesn't open. */
export function usageLines(goods: Goods | null): string[] {
  if (typeof goods?.detail !== 'string') throw new Error('The mall did not describe the goods.');
  return goods.detail.split('*');
}

/** `message` is a text for the user or a code such as "fail". */
export function refusal(reply: { message?: string } | null): Error {
  const reason = reply?.message ?? '';
  return /[一-鿿]/.test(reason) ? new Refusal(0, reason) : new Error(`The mall answered "${reason}".`);
}
