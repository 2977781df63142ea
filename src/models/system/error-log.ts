/*
 * Describes an entry in the error log. The address and the error text can both be null, so code
 * that shows an entry must cope with either one missing.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

@Table(ModelRegistry.errorLog, 'error.ErrorLog')
export class ErrorLog extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** The web address at which the error occurred. */
  @Field({ type: Types.TEXT }) url?: string | null;
  @Field({ type: Types.TEXT }) error?: string | null;

  @Create() static create: Creates<ErrorLog>;
}
