/*
 * Models a text with pictures that belongs to one staff member. The default of `pictures` is a
 * function because a single array literal would be shared, and a picture added to one record would
 * then appear in others.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types } from '@api/model';

import { type Staff } from './staff';

@Table(ModelRegistry.feedback, 'staff.Feedback')
export class Feedback extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  staffId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) staff?: Staff | null;
  @Field({ type: Types.DATE }) occurredTime?: Date | null;
  /** Ids of uploaded pictures. */
  @Field({ type: Types.JSONB, defaultValue: () => [] }) pictures!: string[];
  @Field({ type: Types.TEXT, defaultValue: '' }) content!: string;

  @Create() static create: Creates<Feedback>;
}
