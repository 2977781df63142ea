/*
 * Runs the shop where staff spend reward coins: goods, orders, and the vouchers issued for paid
 * orders. Buying takes three requests in order: create an order, pay for it, then have its voucher
 * issued. Paying, issuing and using are left to the rules for vouchers, while the routes here read
 * the tables and shape the replies. Most go through `bare`, which turns a refusal into a normal
 * reply.
 */
import { ERR, ERROR_CODE_C } from '@api/errors';
import { type Context } from '../access/context';
import { type Row } from '../core/database';
import { type Routes, open } from '../access/operations';
import { type Query } from '../core/query';
import { type HttpRequest } from '../core/router';
import { issueCard, payOrder, useCard } from '../rules/mall/cards';
import { drawGoods, isPictureSize } from '../rules/mall/pictures';
import { cards, type Goods, goods, mallOrders } from '../tables/mall';

interface GoodsQuery {
  /**
   * An empty `userBalance` means no limit on the price; a number keeps the goods that cost at most
   * that much.
   */
  paramModel: { keywords: string; name: string; userBalance: number | '' };
  paginationOption: { nowPage: number; pageSize: number };
}

interface CardQuery {
  paramModel: { userId?: string; status: number; keywords?: string };
}

const newestFirst: Query['order'] = [['createdAt', 'desc']];

/**
 * The shop for reward coins replies without `code` and `data`. An error is a normal reply with the reason in `message`.
 */
const bare =
  <Body>(answer: (context: Context, body: Body) => object) =>
  (context: Context, { body }: HttpRequest<Body>) => {
    // `answer` must be synchronous. The type would accept a promise, but it would be written as
    // `{}` and its rejection would miss the `catch`.
    try {
      return Response.json(answer(context, body));
    } catch (error) {
      // Only the app's own errors become a message; others are thrown on, so that a programming
      // error doesn't look like a refusal.
      if (error instanceof ERROR_CODE_C) return Response.json({ message: error.msg });
      throw error;
    }
  };

function onWire({ id, name, price, type, detail, desc }: Row<Goods>) {
  // These addresses lead to the picture route at the end, so the sizes must be ones that
  // `isPictureSize` accepts.
  const [smallImg, middleImg, bigImg] = ['small', 'middle', 'big'].map((size) => `/mall/pictures/${id}/${size}`);
  return { id, name, price, type, detail, desc, rkType: desc ? 1 : 2, smallImg, middleImg, bigImg };
}

export default {
  'POST /api/v1/mall/goods/list': bare<GoodsQuery>(({ db }, { paramModel, paginationOption }) => {
    const { keywords, name, userBalance } = paramModel;
    const { nowPage, pageSize } = paginationOption;
    // The keywords are separated by commas and one match is enough, but the name and the price
    // must fit as well. Empty keywords let all goods through.
    const found = db
      .table(goods)
      .find()
      .filter((item) => !keywords || keywords.split(',').some((kind) => item.keywords.includes(kind)))
      .filter((item) => item.name.includes(name) && (userBalance === '' || item.price <= userBalance));
    return { resultData: found.slice((nowPage - 1) * pageSize, nowPage * pageSize).map(onWire) };
  }),

  'POST /api/v1/mall/goods/listTopMallByOrder': bare(({ db }) => ({
    resultData: db
      .table(goods)
      .find({ order: [['sold', 'desc']], limit: 8 })
      .map(onWire),
  })),

  'GET /api/v1/mall/goods/:id/detail': ({ db }, { params }) =>
    Response.json(onWire(db.table(goods).need(params['id']))),

  'POST /api/v1/mall/order/create': bare<{ goodsId: string }>(({ db, staff }, { goodsId }) => {
    // The price comes from the table, not from the request, and is stored with the order, which
    // thus keeps the price at which it was made.
    const payPrice = db.table(goods).need(goodsId).price;
    const viewModel = db.table(mallOrders).create({ staffId: staff.id, goodsId, payPrice, isPaid: false });
    return { message: 'orderCreateSuccess', viewModel };
  }),

  'POST /api/v1/mall/order/pay': bare<{ id: string }>(({ db, staff }, { id }) => {
    payOrder(db, staff, id);
    return { message: 'deductSuccess' };
  }),

  'POST /api/v1/mall/order/list': bare(({ db, staff }) => ({
    resultData: db.table(mallOrders).find({ where: { staffId: staff.id, isPaid: true }, order: newestFirst }),
  })),

  'POST /api/v1/mall/ticket/create': bare<{ orderId: string }>(({ db, staff }, { orderId }) => {
    issueCard(db, staff, orderId);
    return { message: 'success' };
  }),

  'POST /api/v1/mall/ticket/list': bare<CardQuery>(({ db, staff }, { paramModel }) => {
    // Without a `userId` the list is the person's own. Another person's id is refused, and `bare`
    // sends that as a message.
    const { userId = staff.id, status, keywords = '' } = paramModel;
    if (userId !== staff.id) throw ERR.FORBIDDEN();
    const found = db.table(cards).find({ where: { userId, status }, order: newestFirst });
    return { resultData: found.filter((card) => card.goodsName.includes(keywords)) };
  }),

  'PUT /api/v1/mall/ticket/update': bare<{ id: string; remark: string }>(({ db, staff }, { id, remark }) => {
    useCard(db, staff, id, remark);
    return { message: 'success' };
  }),

  'GET /mall/pictures/:id/:size': open(({ db }, { params: { id, size } }) => {
    // Checked first, so that `drawGoods` gets a known size.
    if (!isPictureSize(size)) throw ERR.NOT_FOUND();
    const headers = { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'max-age=3600' };
    return new Response(drawGoods(db.table(goods).need(id), size), { headers });
  }),
} satisfies Routes;
