import { Field, KindOf, ModelRegistry, RemoteCall, Table, TableExtends, Types } from '@api/model';

import { ETripType } from './trip.enums';
import { TripDetail } from './trip-detail';
import { TripItem } from './trip-item';

@TableExtends(TripDetail, 'tripDetailInfo', 'type', ETripType.HOTEL)
@Table(ModelRegistry.tripDetailHotel, 'tripPlan.TripDetailHotel')
export class TripDetailHotel extends KindOf<TripDetail, typeof TripItem>(TripItem) {
  /**
   * `declare` only narrows the type. A real class field could overwrite the inherited value with
   * undefined.
   */
  declare type: ETripType.HOTEL;
  declare $parents: { tripDetailInfo: TripDetail };

  @Field({ type: Types.UUID }) override id!: string;
  /**
   * A day without a time, as a `Date` or a string, so convert it before calculating.
   */
  @Field({ type: Types.DATEONLY }) checkInDate?: Date | string | null;
  @Field({ type: Types.DATEONLY }) checkOutDate?: Date | string | null;
  /** Nights. Undefined in some answers of the server. */
  @Field({ type: Types.INTEGER }) duringDays?: number | null;
  /** City code. */
  @Field({ type: Types.STRING(255) }) city?: string | null;
  @Field({ type: Types.STRING(255) }) name?: string | null;
  @Field({ type: Types.STRING(255) }) placeName?: string | null;
  @Field({ type: Types.STRING(255) }) position?: string | null;
  /** The traveller wants to stay near this place. */
  @Field({ type: Types.JSONB }) landmark?: { latitude: number; longitude: number } | string | null;

  @RemoteCall() getBookLink!: (params: unknown) => Promise<unknown>;
}
