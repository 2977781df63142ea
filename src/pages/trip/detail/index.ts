export { TpDetailComponent } from './destinations/tp-detail.component';
export { countFailed, markRead } from './plan/plan-invoices';
