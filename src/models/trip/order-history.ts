/*
 * Describes one step in the life of an order: its number, type, status, remark, original data and
 * amounts. `tripDetailId` ties the entry to the trip item.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** An entry in the history of an order for a trip item. */
@Table(ModelRegistry.orderHistory, 'tripPlan.OrderHistory')
export class OrderHistory extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) tripDetailId!: string;
  @Field({ type: Types.STRING }) orderNo?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) type!: number;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) status!: number;
  @Field({ type: Types.STRING, defaultValue: '' }) remark!: string;
  @Field({ type: Types.JSONB, defaultValue: '' }) originalData!: unknown;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) totalMoney!: number;
  /**
   * Can be a string, unlike `totalMoney`. Convert it before adding, because '5.00' + 1 gives
   * '5.001'.
   */
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) serviceFee!: number | string;

  @Create() static create: Creates<OrderHistory>;
}
