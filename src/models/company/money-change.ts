/*
 * Maps one balance change to a stored record that belongs to the company in `companyId`.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A change of a company's balance, in yuan. */
@Table(ModelRegistry.moneyChange, 'company.MoneyChange')
export class MoneyChange extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) status!: number;
  /**
   * Holds two decimals and can be a string, so convert it before adding: `'1.50' + 1` gives
   * `'1.501'`, not 2.5.
   */
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) money!: number | string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) channel!: number;
  @Field({ type: Types.UUID }) userId?: string | null;
  @Field({ type: Types.STRING, defaultValue: '' }) remark!: string;
  @Field({ type: Types.INTEGER }) type?: number | null;

  @Create() static create: Creates<MoneyChange>;
}
