import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types } from '@api/model';

/** A range from which the servers take running numbers. The records have no id. */
@Table(ModelRegistry.seed, 'seeds.Seed')
export class Seed extends ModelObject {
  /** Name of the sequence. */
  @Field({ type: Types.STRING, defaultValue: '' }) type!: string;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) minNo!: number;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) maxNo!: number;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) nowNo!: number;

  @Create() static create: Creates<Seed>;
}
