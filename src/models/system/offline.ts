/*
 * Describes a postponed task with its remark and result. `isProcessed` starts as false and
 * `status` has no default, so a new task has no result.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { type EOfflineStatus } from './system.enums';

/** A task about a trip that the servers carry out later. */
@Table(ModelRegistry.offline, 'tripPlan.Offline')
export class Offline extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) signId?: string | null;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isProcessed!: boolean;
  @Field({ type: Types.STRING, defaultValue: '' }) remark!: string;
  /**
   * `FAIL` is 0, so a truthiness test can't tell a failed task from one without a status. Compare
   * with the enum.
   */
  @Field({ type: Types.INTEGER }) status?: EOfflineStatus | null;

  @Create() static create: Creates<Offline>;
}
