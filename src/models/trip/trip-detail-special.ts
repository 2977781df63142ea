import { Field, KindOf, ModelRegistry, Table, TableExtends, Types } from '@api/model';

import { ETripType } from './trip.enums';
import { TripDetail } from './trip-detail';
import { TripItem } from './trip-item';

/** A trip item that was approved as an exception from the travel policy. */
@TableExtends(TripDetail, 'tripDetailInfo', 'type', ETripType.SPECIAL_APPROVE)
@Table(ModelRegistry.tripDetailSpecial, 'tripPlan.TripDetailSpecial')
export class TripDetailSpecial extends KindOf<TripDetail, typeof TripItem>(TripItem) {
  declare type: ETripType.SPECIAL_APPROVE;
  declare $parents: { tripDetailInfo: TripDetail };

  @Field({ type: Types.UUID }) override id!: string;
  /** What was approved. If this is empty, the trip plan has the text. */
  @Field({ type: Types.TEXT }) specialApproveRemark?: string | null;
  /** City codes. */
  @Field({ type: Types.STRING(50) }) deptCity?: string | null;
  @Field({ type: Types.STRING(50) }) arrivalCity?: string | null;
  @Field({ type: Types.DATE }) deptDateTime?: Date | null;
  @Field({ type: Types.DATE }) arrivalDateTime?: Date | null;
}
