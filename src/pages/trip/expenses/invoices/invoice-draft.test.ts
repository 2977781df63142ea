import { type InvoiceDraft, editProblem, entryProblem, filterAmount } from './invoice-draft';

it.each([
  ['123456789', '12345678'],
  ['123456789.5', '123456789.5'],
  ['12.345', '12.34'],
  ['-1a', '-1a'],
  ['1.2.3456', '1.2.3456'],
  ['1.234.5678', '1.234.56'],
])('cuts the amount %s to %s', (typed, kept) => {
  expect(filterAmount(typed)).toBe(kept);
});

const complete: InvoiceDraft = { totalMoney: '0', type: 9, invoiceDateTime: new Date(), remark: '字'.repeat(20) };

it.each<[Partial<InvoiceDraft>, entry: string | undefined, edit: string | undefined]>([
  [{}, undefined, undefined],
  [{ totalMoney: undefined, type: undefined }, '请输入金额', '请输入金额'],
  [{ totalMoney: '' }, '请输入金额', '金额请输入数字'],
  [{ totalMoney: '-0.5', type: undefined }, '输入金额不能为负数', '输入金额不能为负数'],
  [{ totalMoney: 'abc' }, undefined, '金额请输入数字'],
  [{ totalMoney: '12.' }, undefined, '金额请输入数字'],
  [{ totalMoney: '+12.5' }, undefined, undefined],
  [{ type: undefined, invoiceDateTime: undefined }, '票据类型', undefined],
  [{ invoiceDateTime: undefined, remark: '字'.repeat(21) }, '请输入日期', undefined],
  [{ remark: '字'.repeat(21) }, '备注不能超过20个字!', undefined],
])('with %o the entry form says %s, the edit form %s', (values, entry, edit) => {
  const draft = { ...complete, ...values };
  expect([entryProblem(draft), editProblem(draft)]).toEqual([entry, edit]);
});
