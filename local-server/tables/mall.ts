import { type ECardStatus } from '../../src/pages/coins/mall.enums';
import { table } from '../core/database';

/** An article in the shop for reward coins. */
export interface Goods {
  name: string;
  price: number;
  /** The article's categories in the shop. */
  keywords: string[];
  /** The number of the article's first category, counted from 1. */
  type: number;
  /** Notes on how to use the article, separated by "*". */
  detail: string;
  /**
   * The placeholder of the field for a remark that the user must enter to use the voucher. Absent: no remark is needed.
   */
  desc?: string;
  /** The name of the icon in the article's pictures. */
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
  /** The owner's staff id. */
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
