/*
 * Translates the general order query into a request for hotel orders and its reply into a page of
 * entries.
 */
import { type OrderPage, type OrderQuery } from '../../orders';
import { type HotelOrderSummary } from '../client/hotel-order';
import { type HotelReserveService } from '../client/hotel-reserve.service';

/** Only histories show bookings and cancellations that the supplier refused, so the list leaves them out. */
const listed = { orderStatus: [4, 10, 11, 12, 13, 14, 27, 28], orderType: ['masterOrder', 'return'] };

export async function findHotelOrders(
  hotels: HotelReserveService,
  { nowPage, pageSize, sort, selectTerms, state }: OrderQuery,
): Promise<OrderPage<HotelOrderSummary>> {
  // The order of the spreads matters: a chosen `state` such as 12 replaces the whole default list
  // with [12], while `orderType` still applies. Comparing with undefined lets a state of 0 count
  // as chosen.
  const { resultData, paginationOption } = await hotels.getHotelOrderList({
    paginationOption: { nowPage, pageSize },
    sortOption: { sortField: 'bookingTime', sortLogic: sort },
    conditions: { selectTerms, ...listed, ...(state !== undefined && { orderStatus: [state] }) },
  });
  return { entries: resultData, total: paginationOption?.recordCount };
}
