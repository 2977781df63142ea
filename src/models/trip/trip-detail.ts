import { Create, type Creates, Field, ModelRegistry, ResolveRef, Table, Types, UUIDV1 } from '@api/model';

import { EPayType } from './invoice.enums';
import { EExistStatus, EOrderStatus, ETripType, type ETripDetailStatus } from './trip.enums';
import { type TripDetailHotel } from './trip-detail-hotel';
import { type TripDetailSpecial } from './trip-detail-special';
import { type TripDetailSubsidy } from './trip-detail-subsidy';
import { type TripDetailTraffic } from './trip-detail-traffic';
import { TripItem } from './trip-item';
import { type TripPlan } from './trip-plan';

/** A trip item as stores and searches return it: an object of the subtype that `type` names. */
export type AnyTripDetail = TripDetailTraffic | TripDetailHotel | TripDetailSubsidy | TripDetailSpecial;

/** The budget item from which a trip item was created. The server may leave out any field. */
export interface DetailBudget {
  id?: string;
  /** Index of the item's destination in the trip plan. */
  index?: number;
  price?: number;
  trafficType?: number;
  /** City codes. If they are set, the app displays these cities, and not those of the trip item. */
  rawDepartPlace?: string;
  rawArrPlace?: string;
  rawCity?: string;
  /** City of a hotel stay. Journeys have `originPlace` and `destination`. */
  city?: { id?: string; name?: string; isAbroad?: boolean };
  cityName?: string;
  originPlace?: { id?: string; isAbroad?: boolean };
  destination?: { id?: string; isAbroad?: boolean };
  /** The traveller wants a hotel near this place. */
  selectAddress?: { selectName?: string; latitude?: number; longitude?: number };
  templates?: SubsidyTemplate[];
  policies?: PriceLimits | null;
  departTime?: Date | string;
  arrivalTime?: Date | string;
  latitude?: number;
  longitude?: number;
  agent?: string;
}

/** The price range that the company allows for a hotel stay, in yuan. */
export interface PriceLimits {
  minPriceLimit?: number | string | null;
  maxPriceLimit?: number | string | null;
}

/** The conditions under which a travel policy pays an allowance. */
export interface SubsidyTemplate {
  id: string;
  name: string;
  subsidyDay?: number;
  noSubsidyDaysType?: number;
}

/**
 * An item of a trip plan: a journey, a hotel stay, the daily allowance or a special approval. This class has the fields
 * that all types share. A record of the subtype, with the same id, has the others.
 */
@Table(ModelRegistry.tripDetail, 'tripPlan.TripDetail')
export class TripDetail extends TripItem {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) override id!: string;
  tripPlanId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.tripPlan) tripPlan?: TripPlan | null;
  @Field({ type: Types.UUID }) accountId?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: ETripType.OUT_TRIP }) type!: ETripType;
  /** 0 until the server sets a state. */
  @Field({ type: Types.INTEGER, defaultValue: 0 }) status!: ETripDetailStatus;
  @Field({ type: Types.STRING, defaultValue: '' }) auditRemark!: string;
  @Field({ type: Types.UUID }) auditUser?: string | null;
  @Field({ type: Types.STRING }) remark?: string | null;
  /** In yuan, for all travellers together. */
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) budget!: number;
  @Field({ type: Types.DOUBLE, defaultValue: 0 }) expenditure!: number;
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) personalExpenditure!: number | string;
  @Field({ type: Types.STRING, defaultValue: '' }) reason!: string;
  /** An object, or its JSON text. */
  @Field({ type: Types.JSONB }) budgetInfo?: DetailBudget | string | null;
  @Field({ type: Types.INTEGER, defaultValue: EOrderStatus.WAIT_SUBMIT }) reserveStatus!: EOrderStatus;
  @Field({ type: Types.STRING }) orderNo?: string | null;
  @Field({ type: Types.INTEGER }) orderType?: number | null;
  @Field({ type: Types.INTEGER, defaultValue: EPayType.INITIAL_VALUE }) payType!: EPayType;
  @Field({ type: Types.INTEGER, defaultValue: EExistStatus.NORMAL }) existStatus!: EExistStatus;
  /** Only for allowances: whether the item has a button for its invoices. */
  @Field({ type: Types.BOOLEAN, defaultValue: true }) display!: boolean;
  @Field({ type: Types.UUID }) reasonTemplateId?: string | null;
  @Field({ type: Types.UUID }) premiumRuleId?: string | null;

  @Create() static create: Creates<TripDetail>;
}
