/* The common parts of the order pages of flights, trains and hotels. `flight/orders/` shows how to use them. */

export { OrderListBase } from './list/order-list-base';
export { type OrderChoice, OrderList, type OrderPage, type OrderQuery } from './list/order-list';
export { OrderListFrameComponent } from './list/order-list-frame.component';
export { type OrderCard, OrderCardComponent } from './list/order-card.component';
export { type Trade, awaitsPayment, isClosed, showsState } from '../core/trade';

export { TicketStatusComponent } from './ticket-status/ticket-status.component';

export { OrderFrameComponent } from './order-frame.component';
export { HistoryCardComponent } from './history/history-card.component';
export { OrderRouteComponent } from './order-route.component';
export { type Stamp } from './marks.components';
export { picturesKnown } from '../core/pictures-known';

export { type OrderAccess, OrderStandingService } from './detail/order-standing';
export { type OrderStatus, OrderStatusComponent } from './detail/order-status.component';
export { type OrderNotice, OrderNoticeComponent } from './detail/order-notice.component';
export { OrderHeadingComponent } from './detail/order-heading.component';
