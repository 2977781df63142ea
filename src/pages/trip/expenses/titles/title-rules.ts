/*
 * Defines the fields of the invoice title form together with their checks and messages.
 * `fieldProblem` applies the rules of one field, and `titleProblem` first requires a name and a
 * tax number, then goes through the fields in their listed order. `valuesOf` supplies the editable
 * values that both of them read.
 */
import { type InvoiceTitle } from '@models/company/invoice-title';

export type TitleKey = 'name' | 'dutyNumber' | 'address' | 'tel' | 'bankName' | 'bankAccount';
export type TitleValues = Partial<Pick<InvoiceTitle, TitleKey>>;

export interface TitleField {
  key: TitleKey;
  label: string;
  placeholder: string;
  /**
   * `titleProblem` names the required keys itself and doesn't read this flag, so a change here
   * must be repeated there.
   */
  required?: true;
  inputMode?: string;
  /** Checked in this order. Spaces at the start and end of the text count, too. */
  rules: [allowed: RegExp, otherwise: string][];
}

/**
 * The order decides which problem is reported first on saving. The first rule for the name rejects
 * exactly one character: an empty name passes it and fails the second rule instead. The `s` flag
 * lets the dot count line breaks as characters.
 */
export const titleFields: readonly TitleField[] = [
  {
    key: 'name',
    label: '名称',
    placeholder: '填写准确的发票抬头名称',
    required: true,
    rules: [
      [/^(?!.$)/s, '发票名称不得少于2个汉字'],
      [/^[\w\u4e00-\u9fa5()（）-]+$/, '发票名称请输入数字/字母/汉字/-/_/()'],
    ],
  },
  {
    key: 'dutyNumber',
    label: '税号',
    placeholder: '请输入纳税人识别号',
    inputMode: 'text',
    required: true,
    rules: [
      [/^(.{15}|.{18}|.{20})$/s, '税号长度为15位、18位、20位'],
      [/^[0-9A-Z]+$/, '税号请输入数字/大写字母'],
    ],
  },
  { key: 'address', label: '单位地址', placeholder: '收票单位注册地址', rules: [] },
  {
    key: 'tel',
    label: '电话号码',
    placeholder: '请输入公司电话号码',
    inputMode: 'numeric',
    rules: [[/^\d{8,14}$/, '电话号码为8-14位数字']],
  },
  {
    key: 'bankName',
    label: '开户银行',
    placeholder: '收票单位开户银行',
    rules: [[/^[0-9a-zA-Z\u4e00-\u9fa5()（）\s]+$/, '开户银行请输入汉字/字母/数字/空格/()']],
  },
  {
    key: 'bankAccount',
    label: '银行账号',
    placeholder: '收票单位银行账号',
    inputMode: 'text',
    rules: [
      [/^.{9,25}$/s, '银行账号长度为9到25位'],
      [/^[0-9a-zA-Z\s]+$/, '银行账号请输入字母/数字/空格'],
    ],
  },
];

/** An empty field is valid, except a name that the user has deleted. */
export function fieldProblem({ key, rules }: TitleField, values: TitleValues): string | undefined {
  const text = values[key];
  if (typeof text !== 'string' || (!text && key !== 'name')) return undefined;
  // The first failing rule wins: the tax number "x" breaks only the length rule, while "x" fifteen
  // times passes it and gets the message about characters. The patterns must not have the `g`
  // flag, because `test` would then remember its position between calls.
  return rules.find(([allowed]) => !allowed.test(text))?.[1];
}

export function titleProblem(values: TitleValues): string | undefined {
  if (!values.name || !values.dutyNumber) return '名称和税号不能为空';
  return titleFields.map((field) => fieldProblem(field, values)).find(Boolean);
}

/**
 * Returns a new object, so edits to the form don't touch the title before it is saved.
 */
export function valuesOf({ name, dutyNumber, address, tel, bankName, bankAccount }: InvoiceTitle): TitleValues {
  return { name, dutyNumber, address, tel, bankName, bankAccount };
}
