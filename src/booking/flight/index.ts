export { PlaneOrderService } from './orders/plane-order.service';
export { PlaneListItemComponent } from './plane-list/plane-list-item.component';
export { PlaneResults } from './plane-list/plane-results';
