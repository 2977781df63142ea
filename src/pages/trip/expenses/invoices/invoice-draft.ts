import { type EInvoiceFeeTypes } from '@models/trip/invoice.enums';
import { type EInvoiceClass } from './invoice-rules';

/** What stands in a form. The invoice's record learns of it only when it is saved. */
export interface InvoiceDraft {
  /** As typed. */
  totalMoney?: string;
  classType?: EInvoiceClass;
  type?: EInvoiceFeeTypes;
  invoiceDateTime?: Date;
  remark: string;
  /** The last upload. */
  picture?: { fileId: string; previewUrl: string };
}

/** Keeps an amount to eight digits, or to two decimals. Whether it is a number at all is asked later. */
export function filterAmount(text: string): string {
  const [, decimals] = text.split('.');
  if (decimals === undefined) return text.slice(0, 8);
  return decimals.length > 2 ? text.slice(0, text.lastIndexOf('.') + 3) : text;
}

/** What keeps a new invoice from being sent. An amount that is no number is left to the server. */
export function entryProblem({ totalMoney, type, invoiceDateTime, remark }: InvoiceDraft): string | undefined {
  if (!totalMoney) return '请输入金额';
  if (Number(totalMoney) < 0) return '输入金额不能为负数';
  if (!type) return '票据类型';
  if (!invoiceDateTime) return '请输入日期';
  return remark.length > 20 ? '备注不能超过20个字!' : undefined;
}

/** What keeps the changes to an invoice from being sent. */
export function editProblem({ totalMoney }: InvoiceDraft): string | undefined {
  if (totalMoney === undefined) return '请输入金额';
  if (Number(totalMoney) < 0) return '输入金额不能为负数';
  return /^[+-]?\d+(\.\d+)?$/.test(totalMoney) ? undefined : '金额请输入数字';
}
