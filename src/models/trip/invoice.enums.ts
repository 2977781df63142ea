import { type Labels } from '@shared/labels';

import { ETripType } from './trip.enums';

/** How far the company has checked the invoices of a trip plan. */
export enum EAuditStatus {
  NO_NEED_AUDIT = -4,
  INVOICE_NOT_PASS = -2,
  NOT_PASS = -1,
  AUDITING = 0,
  PASS = 1,
  INVOICE_PASS = 2,
  WAIT_UPLOAD = 3,
  WAIT_COMMIT = 4,
}

/** The type of a trip item on the invoice screens. In `ETripType`, 0 and 1 have other meanings. */
export enum EInvoiceType {
  TRAIN = 0,
  PLANE = 1,
  HOTEL = 2,
  SUBSIDY = 3,
  SPECIAL_APPROVE = 4,
}

/** Captions of the button that adds an invoice to a trip item. */
export const InvoiceText: Labels = {
  [ETripType.OUT_TRIP]: '上传交通票据',
  [ETripType.BACK_TRIP]: '上传交通票据',
  [ETripType.HOTEL]: '上传住宿票据',
  [ETripType.SUBSIDY]: '上传补助票据',
  [ETripType.SPECIAL_APPROVE]: '上传票据',
};

/** Whether the company has accepted an invoice. */
export enum EInvoiceStatus {
  AUDIT_FAIL = -1,
  WAIT_AUDIT = 0,
  AUDIT_PASS = 1,
}

/** Whether the user entered an invoice or imported it from a supplier's order. */
export enum EInvoiceSourceType {
  MANUALLY_ADD = 1,
  RELATE_ORDER = 2,
}

/** -1 means not set, because 0 is a valid value. */
export enum EPayType {
  INITIAL_VALUE = -1,
  CREDIT_PAY = 0,
  PERSONAL_PAY = 1,
  COMPANY_PAY = 2,
  PAY_ONLINE = 3,
  PAY_ON_ARRIVAL = 4,
}

export const PayTypeNames: Labels = {
  [EPayType.CREDIT_PAY]: '企业授信支付',
  [EPayType.PERSONAL_PAY]: '个人支付',
  [EPayType.COMPANY_PAY]: '公司支付',
};

export enum EInvoiceFeeTypes {
  PLANE_TICKET = 1,
  TRAIN_TICKET = 2,
  PLANE_ENDORSE_FEE = 3,
  PLANE_REFUND_FEE = 4,
  HOTEL = 5,
  INSURANCE = 6,
  EXPRESS = 7,
  ORDER_TICKET_FEE = 8,
  TAKE_TAXI_FEE = 9,
  HAVE_MEALS_FEE = 10,
  TRAIN_ENDORSE_FEE = 11,
  TRAIN_REFUND_FEE = 12,
  HOTEL_REFUND_FEE = 13,
  PLANE_INSURANCE = 14,
  PLANE_EXPRESS = 15,
  TRAIN_INSURANCE = 16,
  TRAIN_EXPRESS = 17,
  PLANE_ORDER_TICKET_FEE = 18,
  TRAIN_ORDER_TICKET_FEE = 19,
  PLANE_OTHER = 20,
  TRAIN_OTHER = 21,
  HOTEL_OTHER = 22,
  OTHER = 99,
}

export const InvoiceFeeTypeNames: Labels = {
  [EInvoiceFeeTypes.PLANE_TICKET]: '机票行程单',
  [EInvoiceFeeTypes.TRAIN_TICKET]: '火车票',
  [EInvoiceFeeTypes.PLANE_ENDORSE_FEE]: '机票改签费',
  [EInvoiceFeeTypes.PLANE_REFUND_FEE]: '机票退票费',
  [EInvoiceFeeTypes.HOTEL]: '住宿费',
  [EInvoiceFeeTypes.INSURANCE]: '保险费',
  [EInvoiceFeeTypes.EXPRESS]: '快递费',
  [EInvoiceFeeTypes.ORDER_TICKET_FEE]: '订票费',
  [EInvoiceFeeTypes.TAKE_TAXI_FEE]: '打车费',
  [EInvoiceFeeTypes.HAVE_MEALS_FEE]: '餐费',
  [EInvoiceFeeTypes.TRAIN_ENDORSE_FEE]: '火车改签费',
  [EInvoiceFeeTypes.TRAIN_REFUND_FEE]: '火车退票费',
  [EInvoiceFeeTypes.HOTEL_REFUND_FEE]: '酒店退票费',
  [EInvoiceFeeTypes.PLANE_INSURANCE]: '机票保险费',
  [EInvoiceFeeTypes.PLANE_EXPRESS]: '机票快递费',
  [EInvoiceFeeTypes.TRAIN_INSURANCE]: '火车保险费',
  [EInvoiceFeeTypes.TRAIN_EXPRESS]: '火车票快递费',
  [EInvoiceFeeTypes.PLANE_ORDER_TICKET_FEE]: '机票订票费',
  [EInvoiceFeeTypes.TRAIN_ORDER_TICKET_FEE]: '火车订票费',
  [EInvoiceFeeTypes.PLANE_OTHER]: '飞机其他',
  [EInvoiceFeeTypes.TRAIN_OTHER]: '火车其他',
  [EInvoiceFeeTypes.HOTEL_OTHER]: '酒店其他',
  [EInvoiceFeeTypes.OTHER]: '其他',
};

// The expenses that users can choose for each type of trip item. `INSURANCE` and `ORDER_TICKET_FEE` are in no list,
// because flights and trains have their own values for them.

export const PlaneInvoiceFeeTypeNames: Labels = {
  [EInvoiceFeeTypes.PLANE_TICKET]: '机票行程单',
  [EInvoiceFeeTypes.PLANE_ENDORSE_FEE]: '改签费',
  [EInvoiceFeeTypes.PLANE_REFUND_FEE]: '退票费',
  [EInvoiceFeeTypes.PLANE_INSURANCE]: '保险费',
  [EInvoiceFeeTypes.PLANE_EXPRESS]: '快递费',
  [EInvoiceFeeTypes.PLANE_ORDER_TICKET_FEE]: '订票费',
  [EInvoiceFeeTypes.PLANE_OTHER]: '其他',
};

export const TrainInvoiceFeeTypeNames: Labels = {
  [EInvoiceFeeTypes.TRAIN_TICKET]: '火车票',
  [EInvoiceFeeTypes.TRAIN_ENDORSE_FEE]: '改签费',
  [EInvoiceFeeTypes.TRAIN_REFUND_FEE]: '退票费',
  [EInvoiceFeeTypes.TRAIN_INSURANCE]: '保险费',
  [EInvoiceFeeTypes.TRAIN_EXPRESS]: '快递费',
  [EInvoiceFeeTypes.TRAIN_ORDER_TICKET_FEE]: '订票费',
  [EInvoiceFeeTypes.TRAIN_OTHER]: '其他',
};

export const HotelInvoiceFeeTypeNames: Labels = {
  [EInvoiceFeeTypes.HOTEL]: '住宿费',
  [EInvoiceFeeTypes.HOTEL_REFUND_FEE]: '酒店退票费',
  [EInvoiceFeeTypes.HOTEL_OTHER]: '其他',
};

export const OtherInvoiceFeeTypeNames: Labels = {
  [EInvoiceFeeTypes.EXPRESS]: '快递费',
  [EInvoiceFeeTypes.TAKE_TAXI_FEE]: '打车费',
  [EInvoiceFeeTypes.HAVE_MEALS_FEE]: '餐费',
  [EInvoiceFeeTypes.OTHER]: '其他',
};
