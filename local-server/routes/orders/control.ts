import { open, type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { changeOrder } from '../../data/orders/book';
import { type Order } from '../../data/orders/order';

export default {
  /** Sets the state and any other fields of an order. No money moves; its trip follows. */
  'POST /_control/order': open(({ db }, { body }: HttpRequest<{ orderNo: string } & Partial<Order>>) => {
    const { orderNo, ...changes } = body;
    return changeOrder(db, orderNo, changes);
  }),
} satisfies Routes;
