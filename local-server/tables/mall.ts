import { type ECardStatus } from '../../src/pages/coins/mall.enums';
import { table } from '../core/database';

/** A product in the shop for reward coins. */
export interface Goods {
  name: string;
  price: number;
  /** The product's categories in the shop. */
  keywords: string[];
  /** The id of the product's first category. Ids start at 1. */
  type: number;
  /** Notes on how to use the product, separated by "*". */
  detail: string;
  /** To use the voucher, the user must enter a remark. This is the field's placeholder. Absent: no remark is needed. */
  desc?: string;
  /** The name of the icon in the product's pictures. */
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
