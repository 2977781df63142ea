import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { type ESeedType } from './system.enums';

/** A counter from which the servers take running numbers. */
@Table(ModelRegistry.seed2nd, 'public.Seed2nd')
export class Seed2nd extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** 0 means that no type is set yet. */
  @Field({ type: Types.INTEGER, defaultValue: 0 }) type!: ESeedType | 0;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) num!: number;

  @Create() static create: Creates<Seed2nd>;
}
