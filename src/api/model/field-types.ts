import { v1 } from 'uuid';

/** The type of a column in the servers' database. The app doesn't check or convert values by type. */
export interface FieldType {
  readonly type: string;
  /** The length, the precision, or the type of the list's items. */
  readonly args?: readonly unknown[];
}

function sized(type: string): FieldType & ((length: number) => FieldType) {
  return Object.assign((length: number): FieldType => ({ type, args: [length] }), { type });
}

export const Types = {
  /** Ids and references, as text. */
  UUID: { type: 'UUID' },
  /** Text of the default length, or of up to 50 characters with `Types.STRING(50)`. */
  STRING: sized('STRING'),
  TEXT: { type: 'TEXT' },
  BLOB: { type: 'BLOB' },
  /** Whole numbers and the values of numeric enumerations. */
  INTEGER: { type: 'INTEGER' },
  DOUBLE: { type: 'DOUBLE' },
  /** `Types.NUMERIC(15, 2)` has 15 digits, 2 of them after the decimal point. */
  NUMERIC: (digits: number, decimals: number): FieldType => ({ type: 'NUMERIC', args: [digits, decimals] }),
  BOOLEAN: { type: 'BOOLEAN' },
  DATE: { type: 'DATE' },
  DATEONLY: { type: 'DATEONLY' },
  /** Any object or list. It may arrive as JSON text, so read it with `asRecord` or `asList`. */
  JSONB: { type: 'JSONB' },
  ARRAY: (inner: FieldType): FieldType => ({ type: 'ARRAY', args: [inner] }),
} as const;

export function UUIDV1(): string {
  return v1();
}
