/** A city as the host gives it. */
export interface CarCity {
  id: string;
  name: string;
  /** 0 or absent where nobody knows. */
  latitude?: number;
  longitude?: number;
  timezone?: string;
  /** The places above it, the nearest first. */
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

/** What the company lets somebody spend on cars. */
export interface RideRule {
  /** Empty when nothing is set for this person. */
  ruleId: string;
  /** The most that a ride may cost, in yuan; 0 when there is no limit. */
  limitedPrice: number;
  /** 1: in force. */
  status: number;
}

/** All that the package asks of the app around it. */
export interface CarHostConfig {
  /** Once it has resolved, the app's requests carry a good token. */
  getToken(): Promise<unknown>;
  /** Where the servers are, without a slash at the end. */
  getBaseData(): Promise<{ api?: string } | null | undefined>;
  getImgSourceUrl(): Promise<string>;
  /** Names this device in an order. */
  getDeviceId(): Promise<string>;

  getCityInfo(id: string): Promise<CarCity>;
  getHotCityList(isAbroad: boolean): Promise<CarCity[]>;
  searchCityByKeyword(keyword: string): Promise<CarCity[]>;
  /** Pages count from 1; an empty one ends the list. */
  getCitiesByLetter(query: { isAbroad?: boolean; letter: string; limit?: number; page?: number }): Promise<CarCity[]>;

  getUserInfo(ids: string[]): Promise<object>;
  getCurrentUserInfo(): Promise<CarUser>;
  getRule(): Promise<RideRule>;

  gotoLogin(): Promise<unknown>;
  /** Leaves the package. */
  goHome(): Promise<unknown>;
  /** Opens a fresh page for calling a car. */
  callAgain(): Promise<unknown>;
}
