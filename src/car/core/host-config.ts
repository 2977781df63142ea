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
  /** Empty if this person has no rule. */
  ruleId: string;
  /** In yuan per ride. 0 means no limit. */
  limitedPrice: number;
  /** 1 if the rule is active. */
  status: number;
}

/** The host app's callbacks for the car pages. */
export interface CarHostConfig {
  /** Resolves when the app's requests have a valid token. */
  getToken(): Promise<unknown>;
  /** The base address of the servers, without a slash at the end. */
  getBaseData(): Promise<{ api?: string } | null | undefined>;
  getImgSourceUrl(): Promise<string>;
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
  /** Closes the car pages and opens the host app's first page. */
  goHome(): Promise<unknown>;
  /** Opens a new page for calling a car. */
  callAgain(): Promise<unknown>;
}
