import { type EInvoiceFeeTypes } from '@models/trip/invoice.enums';
import { type Labels } from '@shared/labels';
import { type EInvoiceClass } from './invoice-rules';

/** The data in an invoice form, before the user saves it. */
export interface InvoiceDraft {
  /** The typed text. */
  totalMoney?: string;
  classType?: EInvoiceClass;
  type?: EInvoiceFeeTypes;
  /** The types that the user can choose. By default, those of the trip item. */
  fees?: Labels;
  invoiceDateTime?: Date;
  remark: string;
  /** The last uploaded picture. */
  picture?: { fileId: string; previewUrl: string };
}

/** Limits a typed amount to two decimals or, without a decimal point, to eight digits. */
export function filterAmount(text: string): string {
  const [, decimals] = text.split('.');
  if (decimals === undefined) return text.slice(0, 8);
  return decimals.length > 2 ? text.slice(0, text.lastIndexOf('.') + 3) : text;
}

/** Doesn't check whether the amount is a number, because the server does. */
export function entryProblem({ totalMoney, type, invoiceDateTime, remark }: InvoiceDraft): string | undefined {
  if (!totalMoney) return '请输入金额';
  if (Number(totalMoney) < 0) return '输入金额不能为负数';
  if (!type) return '票据类型';
  if (!invoiceDateTime) return '请输入日期';
  return remark.length > 20 ? '备注不能超过20个字!' : undefined;
}

export function editProblem({ totalMoney }: InvoiceDraft): string | undefined {
  if (totalMoney === undefined) return '请输入金额';
  if (Number(totalMoney) < 0) return '输入金额不能为负数';
  return /^[+-]?\d+(\.\d+)?$/.test(totalMoney) ? undefined : '金额请输入数字';
}
