import { type Time } from '@shared/dates';

/** In yuan. The value may be a numeric text. */
export interface Amount {
  value: number | string;
}

export interface Photo {
  url?: string;
  thumbnailUrl?: string;
  default?: boolean;
}

export interface HotelListRequest {
  /** `nowPage` starts at 1. */
  paginationOption: { pageSize: number; nowPage: number; recordCount: 0; pageCount: 0 };
  conditions: HotelConditions;
  /** Two empty texts let the service choose the sort order. */
  sortOption: { sortField: string; sortLogic: string };
  resultData: [];
}

/** The service ignores conditions that are undefined, empty or 0. */
export interface HotelConditions {
  fromDate: Date;
  toDate: Date;
  /** The id of the city, or of an area in it. */
  placeId: string;
  hotelName?: string;
  hotelBrand?: string[];
  bedType?: string[];
  star?: number;
  rating?: number;
  distance?: number;
  keywords: '';
  /** NaN without a landmark. JSON turns NaN into null. */
  locationLongitude: number;
  locationLatitude: number;
  companyId: '';
}

export interface HotelListResult {
  resultData?: HotelSummary[] | null;
}

export interface HotelSummary {
  hotelId: string;
  hotelName: string;
  star: number;
  /** 0 if there is no rating. */
  rating?: number;
  /** Whole metres from the landmark. */
  distance?: number;
  chineseAddress?: string;
  districtZoneName?: string;
  businessZones?: string[];
  thumbImage?: Photo;
  /** The price of the cheapest night. */
  tmcPrice?: { price?: Amount };
  /** The GPS position. The map needs other coordinates, see `WgsChangeBaidu`. */
  geographicInfo?: { latitude?: number; longitude?: number };
}

export interface HotelDetailRequest {
  fromDate: Date;
  hotelId: string;
  toDate: Date;
  companyId: '';
}

export interface HotelDetail {
  hotelId: string;
  hotelName: string;
  hotelAddress: string;
  phoneNumbers?: string[];
  rating?: number;
  star: number;
  latitude: number;
  longitude: number;
  /** The stay to which the rates apply. An order must repeat these two texts unchanged. */
  checkInDate: string;
  checkOutDate: string;
  images?: Photo[];
  hotelRooms?: HotelRoom[];
}

export interface HotelRoom {
  roomTypeId: string;
  roomName: string;
  bedType?: string;
  /** In square metres. */
  area?: number;
  maxPerson?: number;
  floors?: { from: number; to: number };
  hasWindows?: boolean;
  images?: Photo[];
  items?: HotelRateItem[];
}

/** An offer for a room, with its price and terms. */
export interface HotelRateItem {
  roomProductTypeId: string;
  roomProductName: string;
  bedType?: string;
  available?: boolean;
  /** The number of rooms left: a number, a numeric text, or "10+". */
  roomCount?: number | string;
  allowsReturn?: boolean;
  directConfirm?: boolean;
  cancelPenaltyStartDate?: Time;
  cancelPenaltyEndDate?: Time;
  penalties?: { price?: Amount }[];
  hint?: string;
  dailayHotelRoomInfo?: DailyRoomPrice[];
}

export interface DailyRoomPrice {
  dailayDate: string;
  dailayCurrencyWithTax?: Amount;
  breakfastCount?: number | string;
}
