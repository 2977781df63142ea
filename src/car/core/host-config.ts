/** A city as the host app provides it. */
export interface CarCity {
  id: string;
  name: string;
  /** 0 or undefined if the position is unknown. */
  latitude?: number;
  longitude?: number;
  timezone?: string;
  /** The regions that contain the city, the nearest first. */
  parents?: { name: string }[];
  isAbroad?: boolean | null;
  code?: string | null;
}

export interface CarUser {
  name: string;
  mobile: string;
  userId: string;
  userFace?: string | null;
  companyId?: string | null;
}

/** The company's limit for a person's car rides. */
export interface RideRule {
  /** Empty if there is no rule for this person. */
  ruleId: string;
  /** The highest price of a ride, in yuan. 0 means no limit. */
  limitedPrice: number;
  /** 1 if the rule is active. */
  status: number;
}

/** Everything that the car package asks of the host app. */
export interface CarHostConfig {
  /** Resolves when the app's requests have a valid token. */
  getToken(): Promise<unknown>;
  /** The base address of the servers, without a slash at the end. */
  getBaseData(): Promise<{ api?: string } | null | undefined>;
  getImgSourceUrl(): Promise<string>;
  /** The id of this device, for orders. */
  getDeviceId(): Promise<string>;

  getCityInfo(id: string): Promise<CarCity>;
  getHotCityList(isAbroad: boolean): Promise<CarCity[]>;
  searchCityByKeyword(keyword: string): Promise<CarCity[]>;
  /** `page` starts at 1. An empty page ends the list. */
  getCitiesByLetter(query: { isAbroad?: boolean; letter: string; limit?: number; page?: number }): Promise<CarCity[]>;

  getUserInfo(ids: string[]): Promise<object>;
  getCurrentUserInfo(): Promise<CarUser>;
  getRule(): Promise<RideRule>;

  gotoLogin(): Promise<unknown>;
  /** Leaves the car package. */
  goHome(): Promise<unknown>;
  /** Opens a new page for calling a car. */
  callAgain(): Promise<unknown>;
}
