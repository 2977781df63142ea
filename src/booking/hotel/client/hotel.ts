import { type Time } from '@shared/dates';

/** Yuan, as a number or a numeric text. */
export interface Amount {
  value: number | string;
}

export interface Photo {
  url?: string;
  thumbnailUrl?: string;
  default?: boolean;
}

export interface HotelListRequest {
  /** Pages count from 1. */
  paginationOption: { pageSize: number; nowPage: number; recordCount: 0; pageCount: 0 };
  conditions: HotelConditions;
  /** Both empty for the service's own order. */
  sortOption: { sortField: string; sortLogic: string };
  resultData: [];
}

/** What is absent, empty or 0 is not asked for. */
export interface HotelConditions {
  fromDate: Date;
  toDate: Date;
  /** The city, or one of its areas. */
  placeId: string;
  hotelName?: string;
  hotelBrand?: string[];
  bedType?: string[];
  star?: number;
  rating?: number;
  distance?: number;
  keywords: '';
  /** NaN without a landmark, which travels as null. */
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
  /** 0 for none. */
  rating?: number;
  /** Whole metres from the landmark. */
  distance?: number;
  chineseAddress?: string;
  districtZoneName?: string;
  businessZones?: string[];
  thumbImage?: Photo;
  /** The cheapest night. */
  tmcPrice?: { price?: Amount };
  /** As satellites count, not as the map does. */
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
  /** The stay that the rates are for. An order names it in the same words. */
  checkInDate: string;
  checkOutDate: string;
  images?: Photo[];
  hotelRooms?: HotelRoom[];
}

export interface HotelRoom {
  roomTypeId: string;
  roomName: string;
  bedType?: string;
  /** Square metres. */
  area?: number;
  maxPerson?: number;
  floors?: { from: number; to: number };
  hasWindows?: boolean;
  images?: Photo[];
  items?: HotelRateItem[];
}

/** The terms on which a room is sold. */
export interface HotelRateItem {
  roomProductTypeId: string;
  roomProductName: string;
  bedType?: string;
  available?: boolean;
  /** Rooms left: a number, a numeric text, or "10+". */
  roomCount?: number | string;
  allowsReturn?: boolean;
  directConfirm?: boolean;
  cancelPenaltyStartDate?: Time;
  cancelPenaltyEndDate?: Time;
  penalties?: { price?: Amount }[];
  hint?: string;
  /** One for each night. */
  dailayHotelRoomInfo?: DailyRoomPrice[];
}

export interface DailyRoomPrice {
  dailayDate: string;
  dailayCurrencyWithTax?: Amount;
  breakfastCount?: number | string;
}
