import { type ECardStatus } from '../../src/pages/coins/mall.enums';
import { table } from '../core/database';

/** An article that users buy with coins. */
export interface Goods {
  name: string;
  price: number;
  /** The categories in which the mall lists it. */
  keywords: string[];
  /** The number of its first category, counted from 1. */
  type: number;
  /** Notes on how to use it, separated by "*". */
  detail: string;
  /** Asks the user for a remark when the card is used, such as a phone number. Absent: no remark is needed. */
  desc?: string;
  /** The name of the icon in its pictures. */
  icon: string;
  sold: number;
}

export const goods = table<Goods>('Goods');

export interface MallOrder {
  staffId: string;
  goodsId: string;
  payPrice: number;
  isPaid: boolean;
}

/** The voucher that a user gets for a paid order. */
export interface Card {
  /** The staff id of the voucher's owner. */
  userId: string;
  orderId: string;
  goodsId: string;
  goodsName: string;
  endDate: Date;
  status: ECardStatus;
  remark?: string;
}

export const mallOrders = table<MallOrder>('MallOrder');

export const cards = table<Card>('MallCard');
