import { type DetailBudget } from '@models/trip/trip-detail';
import {
  EInvoiceFeeTypes,
  EPayType,
  HotelInvoiceFeeTypeNames,
  InvoiceFeeTypeNames,
  OtherInvoiceFeeTypeNames,
  PlaneInvoiceFeeTypeNames,
  TrainInvoiceFeeTypeNames,
} from '@models/trip/invoice.enums';
import { ETripDetailStatus, ETripType, isJourney } from '@models/trip/trip.enums';
import { asRecord } from '@shared/as-record';
import { type Labels } from '@shared/labels';
import { type Yuan } from '@shared/money';

const { AUDITING, COMPLETE, AUDIT_NOT_PASS, WAIT_UPLOAD, WAIT_COMMIT } = ETripDetailStatus;

export const mayAdd = (status: ETripDetailStatus): boolean => status !== AUDITING && status !== COMPLETE;

/** Whether the user can edit and delete the invoices of a trip item, even accepted ones. */
export const mayChange = (status: ETripDetailStatus): boolean =>
  [AUDIT_NOT_PASS, WAIT_UPLOAD, WAIT_COMMIT].includes(status);

/** If the traveller has paid, an amount that is missing or 0 means the whole price. */
export function paidPersonally(detail: { payType: EPayType; personalExpenditure: Yuan; expenditure: Yuan }): Yuan {
  const { payType, personalExpenditure, expenditure } = detail;
  return payType === EPayType.PERSONAL_PAY && !Number(personalExpenditure) ? expenditure : personalExpenditure;
}

export function subsidyName(budgetInfo: unknown, templateId?: string | null): string {
  const templates = asRecord<DetailBudget>(budgetInfo)?.templates ?? [];
  return templates.filter(({ id }) => id && id === templateId).at(-1)?.name ?? '';
}

export enum EInvoiceClass {
  PLANE = 1,
  TRAIN = 2,
}

export const InvoiceClass: Labels = { [EInvoiceClass.PLANE]: '机票', [EInvoiceClass.TRAIN]: '火车票' };

export const classOfFee = (fee: number): EInvoiceClass =>
  fee in PlaneInvoiceFeeTypeNames ? EInvoiceClass.PLANE : EInvoiceClass.TRAIN;

export const feesOfClass = (invoiceClass: EInvoiceClass): Labels =>
  invoiceClass === EInvoiceClass.PLANE ? PlaneInvoiceFeeTypeNames : TrainInvoiceFeeTypeNames;

/** For a journey, the form has the fee types of flights until the user chooses trains. */
export function feesOfDetail(type: ETripType): Labels {
  if (isJourney(type)) return PlaneInvoiceFeeTypeNames;
  if (type === ETripType.HOTEL) return HotelInvoiceFeeTypeNames;
  return type === ETripType.SUBSIDY ? OtherInvoiceFeeTypeNames : InvoiceFeeTypeNames;
}

/** The list that contains this fee type. */
export function feesAround(fee: number): Labels {
  const lists = [
    PlaneInvoiceFeeTypeNames,
    TrainInvoiceFeeTypeNames,
    HotelInvoiceFeeTypeNames,
    OtherInvoiceFeeTypeNames,
  ];
  return lists.find((list) => fee in list) ?? InvoiceFeeTypeNames;
}

export const cardFeeNames: Labels = { ...InvoiceFeeTypeNames, [EInvoiceFeeTypes.TRAIN_EXPRESS]: '火车快递费' };
