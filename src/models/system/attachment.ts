/*
 * Describes a stored file: its content, name and content type, with a flag for public access and
 * an optional staff id.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types } from '@api/model';

@Table(ModelRegistry.attachment, 'attachment.Attachment')
export class Attachment extends ModelObject {
  /**
   * Has no default, unlike the generated UUIDs of other models. `RelateFile.key` holds this value,
   * so both columns need the same length.
   */
  @Field({ type: Types.STRING(32) }) id!: string;
  @Field({ type: Types.TEXT }) contentType?: string | null;
  @Field({ type: Types.STRING }) name?: string | null;
  @Field({ type: Types.BLOB }) content?: unknown;
  @Field({ type: Types.INTEGER, defaultValue: 1 }) points!: number;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isPublic!: boolean;
  @Field({ type: Types.UUID }) staffId?: string | null;

  @Create() static create: Creates<Attachment>;
}
