import { Field, KindOf, ModelRegistry, Table, TableExtends, Types } from '@api/model';

import { ETripType } from './trip.enums';
import { TripDetail } from './trip-detail';
import { TripItem } from './trip-item';

/** The daily allowance of a trip. */
@TableExtends(TripDetail, 'tripDetailInfo', 'type', ETripType.SUBSIDY)
@Table(ModelRegistry.tripDetailSubsidy, 'tripPlan.TripDetailSubsidy')
export class TripDetailSubsidy extends KindOf<TripDetail, typeof TripItem>(TripItem) {
  declare type: ETripType.SUBSIDY;
  declare $parents: { tripDetailInfo: TripDetail };

  @Field({ type: Types.UUID }) override id!: string;
  /** Whether the allowance includes the first day of the trip. */
  @Field({ type: Types.BOOLEAN, defaultValue: true }) hasFirstDaySubsidy!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: true }) hasLastDaySubsidy!: boolean;
  @Field({ type: Types.DATE }) startDateTime?: Date | null;
  @Field({ type: Types.DATE }) endDateTime?: Date | null;
  /** Days. Undefined in some answers of the server. */
  @Field({ type: Types.INTEGER }) duringDays?: number | null;
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) subsidyMoney!: number | string;
  /** Id of one of the `templates` in `budgetInfo`. */
  @Field({ type: Types.UUID }) subsidyTemplateId?: string | null;
  @Field({ type: Types.JSONB, defaultValue: () => [] }) subsidyIds!: string[];
}
