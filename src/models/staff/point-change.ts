/*
 * Models one change of a staff member's points, with the resulting balance. The staff member,
 * company and trip plan are stored as ids, and the related records are reached through references.
 */
import {
  Create,
  type Creates,
  Field,
  ModelObject,
  ModelRegistry,
  Reference,
  ResolveRef,
  Table,
  Types,
} from '@api/model';

import { type Company } from '../company/company';
import { type TripPlan } from '../trip/trip-plan';
import { type Staff } from './staff';

@Table(ModelRegistry.pointChange, 'staff.PointChange')
export class PointChange extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  readonly staffId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) readonly staff?: Staff | null;
  companyId!: string;

  @Reference({ type: Types.UUID })
  async getCompany(id?: string): Promise<Company | null | undefined> {
    return ModelRegistry.company.get(id);
  }

  /** Id of the trip plan that changed the points. */
  orderId?: string | null;

  /**
   * The key is named here because the id is in `orderId`, which can't be derived from the name
   * `getTripPlan`.
   */
  @Reference({ type: Types.UUID }, 'orderId')
  async getTripPlan(id?: string): Promise<TripPlan | null | undefined> {
    return ModelRegistry.tripPlan.get(id);
  }

  @Field({ type: Types.INTEGER, defaultValue: 1 }) status!: number;
  /**
   * Can be a string, so convert it before calculating: '10.50' + 5 gives '10.505', not 15.5.
   */
  @Field({ type: Types.NUMERIC(15, 2) }) points!: number | string;
  /** The balance after the change. */
  @Field({ type: Types.NUMERIC(15, 2) }) currentPoint!: number | string;
  @Field({ type: Types.TEXT }) remark?: string | null;

  @Create() static create: Creates<PointChange>;
}
