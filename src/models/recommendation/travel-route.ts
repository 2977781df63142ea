import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { type ERecommendTrafficType, type EStepType } from './recommendation.enums';

/** A step of a recommended travel plan. */
@Table(ModelRegistry.travelRoute, 'recommend.TravelRoute')
export class TravelRoute extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.INTEGER }) type!: EStepType;
  @Field({ type: Types.JSONB }) route!: JourneyOffer | StayOffer;
  @Field({ type: Types.UUID }) budgetId!: string;
  /** Counts from 1. */
  @Field({ type: Types.INTEGER }) step!: number;
  @Field({ type: Types.UUID }) approveId!: string;

  @Create() static create: Creates<TravelRoute>;
}

interface Offer {
  /** Yuan. */
  price: number;
}

interface Station {
  name: string;
  /** The terminal. */
  port?: string;
}

export interface JourneyOffer extends Offer {
  trafficType: ERecommendTrafficType;
  /** Flight or train number. */
  no: string;
  /** The airline. */
  carry?: string;
  /** A key of `MPlaneLevel` or `MTrainLevel`. */
  cabin: number;
  departTime: string;
  arrivalTime: string;
  /** Minutes. */
  duration: number;
  originStation?: Station;
  destinationStation?: Station;
  /** City codes. */
  fromCity: string;
  toCity: string;
}

export interface StayOffer extends Offer {
  name: string;
  address?: string;
  telephone?: string;
  roomType: string;
  /** Square metres. */
  roomSize?: number;
  bedType?: string;
  windowType?: string;
  meals?: string;
  /** The cancellation rules. The text may be empty. */
  cancellation?: string;
  checkInDate: string;
  checkOutDate: string;
  /** Nights. */
  duringDays: number;
  /** City code. */
  city: string;
}
