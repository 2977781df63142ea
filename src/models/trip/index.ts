/* Includes the enums and labels of trip approval. */
export * from '../approval/approval.enums';
export * from './finance-check-code';
export * from './invoice.enums';
export * from './project';
export * from './trip-detail';
export * from './trip-detail-hotel';
export * from './trip-detail-invoice';
export * from './trip-detail-special';
export * from './trip-detail-staff';
export * from './trip-detail-subsidy';
export * from './trip-detail-traffic';
export * from './trip-plan';
export * from './trip-plan-log';
export * from './trip-query';
export * from './trip.enums';
