/** The type of a step in a recommended travel plan. */
export enum EStepType {
  TRAFFIC = 1,
  HOTEL = 2,
}

export enum ERecommendTrafficType {
  TRAIN = 0,
  FLIGHT = 1,
}

/** The screens' name for the travel recommendations. */
export const RECOMMENDATION_NAME = 'rudi';
