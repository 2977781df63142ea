/*
 * Refers to an attachment through `key`, under a UUID of its own.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

@Table(ModelRegistry.relateFile, 'attachment.RelateFile')
export class RelateFile extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** The id of the `Attachment`. */
  @Field({ type: Types.STRING(32) }) key!: string;
  /**
   * A separate field from `Attachment.isPublic`, with the same default.
   */
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isPublic!: boolean;

  @Create() static create: Creates<RelateFile>;
}
