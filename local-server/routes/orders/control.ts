import { open, type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { changeOrder } from '../../rules/orders/book';
import { type Order } from '../../tables/orders';

export default {
  /** For tests. Also updates the order's trip, but moves no money. */
  'POST /_control/order': open(({ db }, { body }: HttpRequest<{ orderNo: string } & Partial<Order>>) => {
    const { orderNo, ...changes } = body;
    return changeOrder(db, orderNo, changes);
  }),
} satisfies Routes;
