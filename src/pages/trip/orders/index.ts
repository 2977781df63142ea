export { TpOrderItemComponent } from './of-trip/tp-order-item.component';
export { TpOrderComponent } from './of-trip/tp-order.component';
