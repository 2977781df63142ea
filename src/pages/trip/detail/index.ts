export { TpDetailItemComponent } from './destinations/tp-detail-item.component';
export { TpDetailComponent } from './destinations/tp-detail.component';
export { countFailedInvoices, markRead } from './plan/plan-invoices';
