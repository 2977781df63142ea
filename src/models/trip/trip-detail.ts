import { Create, type Creates, Field, ModelRegistry, ResolveRef, Table, Types, UUIDV1 } from '@api/model';

import { EPayType } from './invoice.enums';
import { EExistStatus, EOrderStatus, ETripType, type ETripDetailStatus } from './trip.enums';
import { type TripDetailHotel } from './trip-detail-hotel';
import { type TripDetailSpecial } from './trip-detail-special';
import { type TripDetailSubsidy } from './trip-detail-subsidy';
import { type TripDetailTraffic } from './trip-detail-traffic';
import { TripItem } from './trip-item';
import { type TripPlan } from './trip-plan';

/** What stores and searches hand out for a trip detail: the object of its kind. `type` tells which. */
export type AnyTripDetail = TripDetailTraffic | TripDetailHotel | TripDetailSubsidy | TripDetailSpecial;

/** The budget item a trip detail was made from. The server may leave out any key. */
export interface DetailBudget {
  id?: string;
  /** Place of the detail's destination in the plan's list of destinations. */
  index?: number;
  price?: number;
  trafficType?: number;
  /** City codes that stand in for the detail's own. */
  rawDepartPlace?: string;
  rawArrPlace?: string;
  rawCity?: string;
  /** City of a hotel budget; a traffic budget has `originPlace` and `destination`. */
  city?: { id?: string; name?: string; isAbroad?: boolean };
  cityName?: string;
  originPlace?: { id?: string; isAbroad?: boolean };
  destination?: { id?: string; isAbroad?: boolean };
  /** The place near which a hotel is wanted. */
  selectAddress?: { selectName?: string; latitude?: number; longitude?: number };
  templates?: SubsidyTemplate[];
  policies?: PriceLimits | null;
  departTime?: Date | string;
  arrivalTime?: Date | string;
  latitude?: number;
  longitude?: number;
  agent?: string;
}

/** What the company lets a stay cost, in yuan. */
export interface PriceLimits {
  minPriceLimit?: number | string | null;
  maxPriceLimit?: number | string | null;
}

/** How a travel policy grants an allowance. */
export interface SubsidyTemplate {
  id: string;
  name: string;
  subsidyDay?: number;
  noSubsidyDaysType?: number;
}

/**
 * One item of a trip plan: a journey, a hotel stay, the daily allowance or a special approval. What all items
 * share stands here; a record with the same id in one of the kinds' tables holds the rest.
 */
@Table(ModelRegistry.tripDetail, 'tripPlan.TripDetail')
export class TripDetail extends TripItem {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) override id!: string;
  tripPlanId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.tripPlan) tripPlan?: TripPlan | null;
  @Field({ type: Types.UUID }) accountId?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: ETripType.OUT_TRIP }) type!: ETripType;
  /** 0 on a new detail: the server sets the state. */
  @Field({ type: Types.INTEGER, defaultValue: 0 }) status!: ETripDetailStatus;
  @Field({ type: Types.STRING, defaultValue: '' }) auditRemark!: string;
  @Field({ type: Types.UUID }) auditUser?: string | null;
  @Field({ type: Types.STRING }) remark?: string | null;
  /** Yuan, for all travellers together. */
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) budget!: number;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) expenditure!: number;
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) personalExpenditure!: number | string;
  @Field({ type: Types.STRING, defaultValue: '' }) reason!: string;
  /** A record or its JSON text. */
  @Field({ type: Types.JSONB }) budgetInfo?: DetailBudget | string | null;
  @Field({ type: Types.INTEGER, defaultValue: EOrderStatus.WAIT_SUBMIT }) reserveStatus!: EOrderStatus;
  @Field({ type: Types.STRING }) orderNo?: string | null;
  @Field({ type: Types.INTEGER }) orderType?: number | null;
  @Field({ type: Types.INTEGER, defaultValue: EPayType.INITIAL_VALUE }) payType!: EPayType;
  @Field({ type: Types.INTEGER, defaultValue: EExistStatus.NORMAL }) existStatus!: EExistStatus;
  /** Whether a subsidy shows its invoice part. */
  @Field({ type: Types.BOOLEAN, defaultValue: true }) display!: boolean;
  @Field({ type: Types.UUID }) reasonTemplateId?: string | null;
  @Field({ type: Types.UUID }) premiumRuleId?: string | null;

  @Create() static create: Creates<TripDetail>;
}
