import { open, type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { changeOrder } from '../../rules/orders/book';
import { type Order } from '../../tables/orders';

export default {
  /** Sets the state and any other fields of an order. No money moves; its trip follows. */
  'POST /_control/order': open(({ db }, { body }: HttpRequest<{ orderNo: string } & Partial<Order>>) => {
    const { orderNo, ...changes } = body;
    return changeOrder(db, orderNo, changes);
  }),
} satisfies Routes;
