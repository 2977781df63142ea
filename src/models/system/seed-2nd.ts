import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { type ESeedType } from './system.enums';

/** A counter of the servers. */
@Table(ModelRegistry.seed2nd, 'public.Seed2nd')
export class Seed2nd extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** 0 until it is set. */
  @Field({ type: Types.INTEGER, defaultValue: 0 }) type!: ESeedType | 0;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) num!: number;

  @Create() static create: Creates<Seed2nd>;
}
