import { Injectable, inject } from '@angular/core';
import { HostApi, type Reply, dataOf } from '@api/http/host-api';
import { type UrlPath, urlPath } from '@shared/url-path';
import { type Card, type Goods, type MallOrder } from './mall';
import { ECardStatus } from './mall.enums';

interface GoodsQuery {
  /** The category of the items: "首页", "消费类", "酒店" … */
  type: string;
  name?: string;
  /** Finds only items that cost at most this many coins. */
  userBalance?: number;
  nowPage?: number;
  pageSize?: number;
}

type ListReply<T> = { resultData?: T[] } | null;
/** The `message` for success differs from action to action. */
type ActionReply = { message?: string } | null;
type OrderReply = { message?: string; viewModel?: MallOrder } | null;

const mall = (path: UrlPath) => urlPath`/api/v1/mall/${path}`;

/** The mall's replies aren't wrapped in a `data` field, so they are returned unchanged. */
@Injectable({ providedIn: 'root' })
export class MallService {
  private readonly host = inject(HostApi).raw;

  GoodsAllList({ type, name = '', userBalance = -1, nowPage, pageSize }: GoodsQuery): Promise<ListReply<Goods>> {
    return this.list(urlPath`goods/list`, {
      paramModel: { keywords: type, name, userBalance: userBalance >= 0 ? userBalance : '' },
      paginationOption: { nowPage: nowPage || 1, pageSize: pageSize || 20 },
    });
  }

  GoodsHotList(): Promise<ListReply<Goods>> {
    return this.list(urlPath`goods/listTopMallByOrder`, { paramModel: { keywords: '' } });
  }

  GetGoodsDetail(id: string): Promise<Goods> {
    return this.host.get(mall(urlPath`goods/${id}/detail`));
  }

  /** `userId` is the id of a staff record. */
  GetCardCoupons(userId: string, status: ECardStatus): Promise<ListReply<Card>> {
    return this.list(urlPath`ticket/list`, { paramModel: { userId, status } });
  }

  // Nothing in the app uses this yet.
  GetPaidCard(keywords: string, status: ECardStatus): Promise<ListReply<Card>> {
    return this.list(urlPath`ticket/list`, { paramModel: { status, keywords } });
  }

  /** The `message` for success is "orderCreateSuccess". */
  ExChange(goodsId: string, remark: string): Promise<OrderReply> {
    return this.host.post(mall(urlPath`order/create`), { goodsId, remark });
  }

  /** The `message` for success is "deductSuccess". */
  ExChangeSure(id: string, remark: string): Promise<ActionReply> {
    return this.host.post(mall(urlPath`order/pay`), { id, remark });
  }

  /** Issues the voucher of a paid order. The `message` for success is "success". */
  AddCard(type: Goods['type'], goodsId: string, orderId: string): Promise<ActionReply> {
    return this.host.post(mall(urlPath`ticket/create`), { goodsId, orderId, type });
  }

  /** Redeems a voucher. The `message` for success is "success". */
  useCard(id: string, remark: string): Promise<ActionReply> {
    return this.host.put(mall(urlPath`ticket/update`), { status: ECardStatus.IN_USE, id, remark, source: 'customer' });
  }

  orderList(): Promise<ListReply<MallOrder>> {
    return this.list(urlPath`order/list`, { paramModel: {} });
  }

  /** Only error replies have a `code`. They must not look like an empty list. */
  private async list<T>(path: UrlPath, query: object): Promise<ListReply<T>> {
    const reply = await this.host.query<(ListReply<T> & Partial<Reply>) | null>(mall(path), query);
    if (reply?.code !== undefined) dataOf(reply as Reply);
    return reply;
  }
}
