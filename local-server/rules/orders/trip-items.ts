/*
 * Keeps a trip's plan and its items in step with the orders made for them: the money spent, the
 * booking status and the order numbers. Both showOnTrip and moveOrder reduce a change to a cost
 * difference and pass it to showSpent, which adds it to the item and then to the plan. Status is
 * derived afresh from the stored orders instead of from the argument, so showOnTrip expects the
 * order to be in the table already.
 */
import { EOrderStatus, EPlanStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { sumMoney } from '@shared/money';
import { type Database, type Row } from '../../core/database';
import { type Order, orders, State } from '../../tables/orders';
import { staffs } from '../../tables/staffs';
import { type TripDetail, tripDetails, type TripPlan, tripPlans } from '../../tables/trips/plans';
import { isCurrent, isPersonal, spentOn } from './order';

const { WAIT_SUBMIT, WAIT_TICKET, WAIT_REFUND, SUCCESS, REFUND_SUCCESS, FAILED, DEAL_DONE } = EOrderStatus;
const { ENDORSEMENT_CREATED, WAIT_ENDORSEMENT, ENDORSEMENT_SUCCESS } = EOrderStatus;

/** The code that a trip uses for each state of an order. */
const reserveStates: Partial<Record<State, EOrderStatus>> = {
  [State.WAIT_CONFIRM]: EOrderStatus.WAIT_PAYMENT,
  [State.PRICE_CHANGED]: EOrderStatus.AUDITING,
  [State.WAIT_TICKET]: WAIT_TICKET,
  [State.TICKETING]: WAIT_TICKET,
  [State.TICKET_CONFIRGING]: WAIT_TICKET,
  [State.SUCCESS_OUT]: SUCCESS,
  [State.SUCCESS_CONFIEM]: SUCCESS,
  [State.TICKET_OUT_FAIL]: FAILED,
  [State.WAIT_CHANGE]: ENDORSEMENT_CREATED,
  [State.TICKET_CHANGEING]: WAIT_ENDORSEMENT,
  [State.NEW_SUCCESS_CHANGE]: ENDORSEMENT_SUCCESS,
  [State.TICKET_REFUNDING]: WAIT_REFUND,
  [State.ROOM_CANCELLING]: WAIT_REFUND,
  [State.TICKET_REFUND_SUCCESS]: REFUND_SUCCESS,
  [State.ROOM_REFUND_SUCCESS]: REFUND_SUCCESS,
};

/**
 * A missing order and any state without an entry above count as not submitted, so a new state with
 * another meaning needs its own entry.
 */
const reserveStatusOf = (order?: Order): EOrderStatus => (order && reserveStates[order.status]) ?? WAIT_SUBMIT;

/**
 * The two lists aren't complements: WAIT_PAYMENT, AUDITING and WAIT_TICKET are in neither. Such an
 * order already takes up its item, but doesn't yet make it count as booked in isAllBooked.
 */
const unbooked = [WAIT_SUBMIT, FAILED, REFUND_SUCCESS];
const booked = [SUCCESS, DEAL_DONE, ENDORSEMENT_CREATED, WAIT_ENDORSEMENT, ENDORSEMENT_SUCCESS, WAIT_REFUND];

const isBooked = (order: Order): boolean => isCurrent(order) && !unbooked.includes(reserveStatusOf(order));

/** The order that a trip shows for a journey or stay: the newest booked one, or else the newest of all. */
export function orderOfItem(db: Database, tripDetailId: string): Row<Order> | undefined {
  const own = db.table(orders).find({ where: { tripDetailId } });
  // Relies on the table returning older orders first. Filtering makes a new array, so the in-place
  // reversal doesn't touch the table's result.
  const all = own.filter((order) => isCurrent(order) && !order.misses).reverse();
  return all.find(isBooked) ?? all[0];
}

/** Updates the trip after an order was created or changed. */
export function showOnTrip(db: Database, order: Order, before?: Order): void {
  // The trip's costs also contain invoices, so only add the change in this order's cost.
  showSpent(db, order, sumMoney([spentOn(order), -(before ? spentOn(before) : 0)]));
}

export function moveOrder(db: Database, order: Row<Order>, item: Row<TripDetail>, misses: Order['misses']): void {
  // The first item is kept through later moves: an order that goes from A to B and then to C still
  // has A here.
  const { madeFor = order.tripDetailId } = order;
  // The move is stored before the costs change, because showSpent looks up each item's orders: the
  // old item must no longer find this order, and the new one must.
  const moved = db.table(orders).update(order.id, { tripId: item.tripPlanId, tripDetailId: item.id, madeFor, misses });
  showSpent(db, order, -spentOn(order));
  showSpent(db, moved, spentOn(moved));
}

function showSpent(db: Database, order: Order, more: number): void {
  const item = db.table(tripDetails).get(order.tripDetailId);
  if (!item) return;
  const plan = db.table(tripPlans).need(item.tripPlanId);
  // In other plan statuses, costs and order numbers are still updated, but the booking status
  // stays as it is.
  const isRunning = plan.status === EPlanStatus.WAIT_RESERVE || plan.status === EPlanStatus.RESERVED;

  const spent = ({ expenditure, personalExpenditure }: TripDetail | TripPlan) => ({
    expenditure: sumMoney([expenditure, more]),
    personalExpenditure: Math.max(0, sumMoney([personalExpenditure, isPersonal(order) ? more : 0])),
  });

  // The item must be updated before the plan, because bookedFor and isAllBooked read its new
  // orderNo and reserveStatus from the table.
  db.table(tripDetails).update(item.id, {
    ...spent(item),
    ...(isRunning && stateOf(orderOfItem(db, item.id), item)),
  });
  db.table(tripPlans).update(plan.id, {
    ...spent(plan),
    orderNoes: bookedFor(db, plan.id),
    ...(isRunning && {
      status: isAllBooked(db, plan.id, plan.staffList) ? EPlanStatus.RESERVED : EPlanStatus.WAIT_RESERVE,
    }),
  });
}

/** Includes booked tickets that no longer fit the trip. */
function bookedFor(db: Database, tripId: string): string[] {
  const items = db.table(tripDetails).find({ where: { tripPlanId: tripId } });
  const misfits = db.table(orders).find({ where: { tripId } });
  return [
    ...items.flatMap(({ orderNo }) => orderNo || []),
    ...misfits.flatMap((order) => (order.misses && isBooked(order) ? order.id : [])),
  ];
}

/**
 * An order that awaits payment leaves the item at WAIT_RESERVE but already sets orderNo. A failed
 * or refunded one also gives WAIT_RESERVE, and the empty orderNo replaces the earlier number,
 * which bookedFor then skips.
 */
function stateOf(order: Order | undefined, item: TripDetail): Partial<TripDetail> {
  const reserveStatus = reserveStatusOf(order);
  let status = ETripDetailStatus.WAIT_RESERVE;
  if (booked.includes(reserveStatus)) status = ETripDetailStatus.EXECUTABLE;
  if (reserveStatus === WAIT_TICKET || reserveStatus === EOrderStatus.AUDITING) status = ETripDetailStatus.WAIT_TICKET;
  const orderNo = unbooked.includes(reserveStatus) ? '' : order?.id;
  return { reserveStatus, status, orderNo, payType: order?.payType ?? item.payType };
}

/** With `travellerIds`, each of these people needs their own orders, unless they have left the company. */
export function isAllBooked(db: Database, tripPlanId: string, travellerIds: string[] = []): boolean {
  const travellers = travellerIds.filter((id) => db.table(staffs).get(id));
  const items = db.table(tripDetails).find({ where: { tripPlanId, type: { $ne: ETripType.SUBSIDY } } });
  // Also true for a trip that has no such items.
  return items.every(({ id: tripDetailId, reserveStatus }) => {
    const held = db
      .table(orders)
      .find({ where: { tripDetailId } })
      .filter((order) => isCurrent(order) && !order.misses && booked.includes(reserveStatusOf(order)));
    // The item's status reflects a single order. With two travellers and one issued ticket, the
    // item is booked, but the second traveller isn't in `held`, so the result is false.
    return (
      booked.includes(reserveStatus) && travellers.every((id) => held.some(({ traveller }) => traveller.id === id))
    );
  });
}
