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
  /** Whether the first and the last day earn the allowance. */
  @Field({ type: Types.BOOLEAN, defaultValue: true }) hasFirstDaySubsidy!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: true }) hasLastDaySubsidy!: boolean;
  @Field({ type: Types.DATE }) startDateTime?: Date | null;
  @Field({ type: Types.DATE }) endDateTime?: Date | null;
  /** Days, where the server gives them. */
  @Field({ type: Types.INTEGER }) duringDays?: number | null;
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) subsidyMoney!: number | string;
  /** One of the templates in the detail's `budgetInfo`. */
  @Field({ type: Types.UUID }) subsidyTemplateId?: string | null;
  @Field({ type: Types.JSONB, defaultValue: () => [] }) subsidyIds!: string[];
}
