/** A city, or another place, as the server's module `place` knows it. It is handed on and stored whole. */
export interface Place {
  id: string;
  name: string;
  /** Empty for places without one. */
  code?: string | null;
  parentId?: string | null;
  type?: number;
  isAbroad?: boolean;
  timezone?: string;
  latitude?: number;
  longitude?: number;
  letter?: string;
  pinyin?: string;
  /** The place above that tells this one from others of its name. The city picker adds it, as it does `parents`. */
  rootParent?: Place | null;
  parents?: Place[];
}

interface PlaceApi {
  /** Nothing for an id that the server does not know. */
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
