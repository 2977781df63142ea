import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** The finance department checks a trip plan with this code. The server only sends this record inside other data. */
@Table(ModelRegistry.financeCheckCode, 'tripPlan.FinanceCheckCode')
export class FinanceCheckCode extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) tripPlanId!: string;
  @Field({ type: Types.STRING(50), defaultValue: sixDigits }) code!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: true }) isValid!: boolean;

  @Create() static create: Creates<FinanceCheckCode>;
}

function sixDigits(): string {
  return Array.from({ length: 6 }, () => Math.floor(Math.random() * 10)).join('');
}
