import { Field, KindOf, ModelRegistry, RemoteCall, Table, TableExtends, Types } from '@api/model';

import { ETripType } from './trip.enums';
import { TripDetail } from './trip-detail';
import { TripItem } from './trip-item';

@TableExtends(TripDetail, 'tripDetailInfo', 'type', [ETripType.OUT_TRIP, ETripType.BACK_TRIP])
@Table(ModelRegistry.tripDetailTraffic, 'tripPlan.TripDetailTraffic')
export class TripDetailTraffic extends KindOf<TripDetail, typeof TripItem>(TripItem) {
  /**
   * Narrows the inherited type without creating a field, so code can't assign `HOTEL` here.
   */
  declare type: ETripType.OUT_TRIP | ETripType.BACK_TRIP;
  declare $parents: { tripDetailInfo: TripDetail };

  @Field({ type: Types.UUID }) override id!: string;
  @Field({ type: Types.DATE }) deptDateTime?: Date | null;
  @Field({ type: Types.DATE }) arrivalDateTime?: Date | null;
  /** The day of departure. */
  @Field({ type: Types.DATE }) leaveDate?: Date | null;
  @Field({ type: Types.INTEGER }) cabin?: number | null;
  @Field({ type: Types.INTEGER }) invoiceType?: number | null;
  /** City codes. */
  @Field({ type: Types.STRING(50) }) deptCity?: string | null;
  @Field({ type: Types.STRING(50) }) arrivalCity?: string | null;

  /**
   * Both the parameters and the result are `unknown`, so the compiler checks neither of them.
   */
  @RemoteCall() getBookLink!: (params: unknown) => Promise<unknown>;
}
