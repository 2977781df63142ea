import { type ECardStatus } from '../../src/pages/coins/mall.enums';
import { table } from '../core/database';

/** Something that the mall gives for coins. */
export interface Goods {
  name: string;
  price: number;
  /** The kinds under which it is listed. */
  keywords: string[];
  /** The number of its first kind. */
  type: number;
  /** Usage notes, with "*" between them. */
  detail: string;
  /** What its holder has to write into the remark; goods without it take none. */
  desc?: string;
  /** The drawing in its pictures. */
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

/** What a paid order gives. */
export interface Card {
  /** Id of the holder's staff record. */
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
