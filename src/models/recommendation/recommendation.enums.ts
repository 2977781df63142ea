/** Kind of a step of a recommended solution. */
export enum EStepType {
  TRAFFIC = 1,
  HOTEL = 2,
}

export enum ERecommendTrafficType {
  TRAIN = 0,
  FLIGHT = 1,
}

/** What the screens call the recommendation of travel solutions. */
export const RECOMMENDATION_NAME = 'rudi';
