/** Whether a step of a recommended travel plan is a journey or a hotel stay. */
export enum EStepType {
  TRAFFIC = 1,
  HOTEL = 2,
}

export enum ERecommendTrafficType {
  TRAIN = 0,
  FLIGHT = 1,
}

/** The name of the travel recommendations on the screens. */
export const RECOMMENDATION_NAME = 'rudi';
