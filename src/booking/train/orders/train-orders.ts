/*
 * Loads one page of train orders and returns it as entries with a total. A query with a state asks
 * for that single status; a query without one asks for the whole set in `listed`.
 */
import { EOtherOrderStatus, EplaneOrderStatus } from '../../core/order.enums';
import { type OrderPage, type OrderQuery } from '../../orders';
import { type TrainReserveService } from '../train-reserve.service';
import { type TrainBookingReply } from './train-order';

const listed = {
  statusList: [
    EOtherOrderStatus.TICKETING,
    EplaneOrderStatus.SUCCESS_OUT,
    EOtherOrderStatus.CANCELLED,
    EplaneOrderStatus.TICKET_CHANGEING,
    EplaneOrderStatus.TICKET_REFUNDING,
    EplaneOrderStatus.WAIT_CONFIRM,
    EplaneOrderStatus.TICKET_OUT_FAIL,
    EplaneOrderStatus.NEW_SUCCESS_CHANGE,
    EplaneOrderStatus.TICKET_REFUND_SUCCESS,
  ],
  orderTypes: ['order', 'change', 'return'],
};

export async function findTrainOrders(
  trains: TrainReserveService,
  { state, ...query }: OrderQuery,
): Promise<OrderPage<TrainBookingReply>> {
  // The comparison is with undefined, so a state of 0 would still count as chosen. The order types
  // stay the same in both cases.
  const sought = state === undefined ? listed : { ...listed, statusList: [state] };
  const { list, totalelements } = await trains.getTrainOrderList({ ...query, ...sought });
  return { entries: list, total: totalelements };
}
