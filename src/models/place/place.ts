/** A city or another place. */
export interface Place {
  id: string;
  name: string;
  code?: string | null;
  parentId?: string | null;
  type?: number;
  isAbroad?: boolean;
  timezone?: string;
  latitude?: number;
  longitude?: number;
  letter?: string;
  pinyin?: string;
  /**
   * The province or country, which distinguishes places of the same name. The city picker adds `rootParent` and
   * `parents`.
   */
  rootParent?: Place | null;
  parents?: Place[];
}

interface PlaceApi {
  /** Null for an unknown city code. */
  getCityInfo(query: { cityCode: string }): Promise<Place | null>;
  queryPlace(query: { keyword: string | null; isAbroad?: boolean }): Promise<Place[] | null>;
  getParents(query: { id: string; type: number }): Promise<Place[]>;
  /** Pages count from 1. */
  getCitiesByLetter(query: { isAbroad: boolean; letter: string; limit: number; page: number }): Promise<Place[] | null>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    place: PlaceApi;
  }
}
