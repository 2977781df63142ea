/*
 * Sends the hotel requests of the booking package and adapts the replies for the app. Replies with
 * orders pass through `CityClocksService`, which sets the times of the stay to the time zone of
 * the hotel's city. This changes the reply objects in place, and callers receive those same
 * objects. The replies for the search filters have different shapes, and `filterList` brings them
 * into a common one.
 */
import { Injectable, inject } from '@angular/core';
import { inZone } from '@shared/dates';
import { urlPath } from '@shared/url-path';
import { CityClocksService } from '../../core/city-clocks.service';
import { CFHttpService } from '../../core/http/cf-http.service';
import { type AreaLists, type HotelFilterList, filterList } from '../filter/filter-model';
import { type HotelDetail, type HotelDetailRequest, type HotelListRequest, type HotelListResult } from './hotel';
import {
  type HotelOrderDetail,
  type HotelOrderHistoryEntry,
  type HotelOrderList,
  type HotelOrderListRequest,
  type HotelOrderRequest,
} from './hotel-order';

type Id = number | string;

/**
 * Any of the lists may be missing from the reply.
 */
interface Areas {
  airports?: { airportId: Id; chineseName: string }[];
  trains?: { trainId: Id; trainName: string }[];
  businessZonesNew?: { businessZonesId: Id; businessZonesName: string }[];
  polities?: { polityId: Id; polityName: string }[];
}

@Injectable({ providedIn: 'root' })
export class HotelReserveService {
  private readonly http = inject(CFHttpService);
  private readonly clocks = inject(CityClocksService);

  async getHotelList(request: HotelListRequest): Promise<HotelListResult> {
    // A reply of null becomes an empty object, so callers need to check only `resultData`.
    const result = (await this.http.query<HotelListResult | null>(urlPath`/hotel/list`, request)) ?? {};
    // `&&=` skips 0 and undefined, so a hotel without a distance does not get NaN. 1234.9 becomes
    // 1234.
    for (const hotel of result.resultData ?? []) hotel.distance &&= Math.floor(hotel.distance);
    return result;
  }

  getHotelDetail(request: HotelDetailRequest): Promise<HotelDetail | null> {
    return this.http.query(urlPath`/hotel/detail`, request);
  }

  creatHotelOrder(request: HotelOrderRequest): Promise<{ tradeId: string }> {
    return this.http.change<{ tradeId: string }>(urlPath`/hotel/order/create`, request);
  }

  /** Rejects if the reply has no list. An empty list means that there are no orders. */
  async getHotelOrderList(request: HotelOrderListRequest): Promise<HotelOrderList> {
    const list = await this.http.query<HotelOrderList | null>(urlPath`/hotel/order/list`, request);
    if (!list?.resultData) throw new Error('');
    // Converts all orders in parallel. If one conversion fails, the whole call rejects.
    await Promise.all(list.resultData.map((order) => this.clocks.setStay(order)));
    return list;
  }

  async getHotelOrderDetail({ orderId }: { orderId: string }): Promise<HotelOrderDetail> {
    const order = await this.http.get<HotelOrderDetail>(urlPath`/hotel/order/detail/${orderId}`);
    // Besides converting the stay, this returns the zone, which the dates of the nights below
    // need.
    const zone = await this.clocks.setStay(order);
    // The spread copies only the lists, not the nights in them, so the assignment reaches the
    // nights of `order` itself. Either list may be missing, and a night without a date is left
    // alone.
    for (const night of [...(order.feeList ?? []), ...(order.dayPrice ?? [])]) {
      if (night.checkInDate) night.checkInDate = inZone(night.checkInDate, zone);
    }
    return order;
  }

  /** If the reply has a `cancelResult`, the supplier has accepted the cancellation. */
  hotelOrderCancel(request: { orderNo: string; cancelResult: '' }): Promise<{ cancelResult?: unknown }> {
    // The order number goes into the path and, as a part of the request, also into the body.
    return this.http.change<{ cancelResult?: unknown }>(urlPath`/hotel/order/cancel/${request.orderNo}`, request);
  }

  /**
   * Passes on a reply of null, so callers must tell it from an empty history.
   */
  async hotelOrderHistoryList({ orderNo }: { orderNo: string }): Promise<HotelOrderHistoryEntry[] | null> {
    const path = urlPath`/hotel/order/history/${orderNo}`;
    const entries = await this.http.get<HotelOrderHistoryEntry[] | null>(path);
    await Promise.all(entries?.map((entry) => this.clocks.setStay(entry)) ?? []);
    return entries;
  }

  async areaList(cityId: number): Promise<AreaLists> {
    // With an empty object in place of null, all four lists below are undefined, and `filterList`
    // turns each into a list without options.
    const areas = (await this.http.get<Areas | null>(urlPath`/getHotelFilterMessage/${cityId}`, 'meringue')) ?? {};
    const airports = areas.airports?.map((each) => ({ id: Number(each.airportId), name: each.chineseName }));
    const trains = areas.trains?.map((each) => ({ id: Number(each.trainId), name: each.trainName }));
    // These ids stay as they are, because `Number` would turn "012" into 12. The ids of the other
    // areas become numbers.
    const zones = areas.businessZonesNew?.map((each) => ({ id: each.businessZonesId, name: each.businessZonesName }));
    const polities = areas.polities?.map((each) => ({ id: Number(each.polityId), name: each.polityName }));
    return {
      airports: filterList('airports', '机场', airports),
      trains: filterList('trains', '火车站/地铁', trains),
      businessZones: filterList('businessZones', '商业圈', zones),
      polities: filterList('polities', '行政区', polities),
    };
  }

  async hotelBedType(): Promise<HotelFilterList> {
    const beds = await this.http.get<{ itemName: string }[] | null>(urlPath`/getMaskIndexVm/bedName`, 'meringue');
    // The reply has no ids for beds, so all get 0, and only the name tells them apart.
    const items = beds?.map(({ itemName }) => ({ id: 0, name: itemName }));
    return filterList('bed', '床型', items);
  }

  async hotelBrands(): Promise<HotelFilterList> {
    const brands = await this.http.get<string[] | null>(urlPath`/hotelBrands`, 'meringue');
    const items = brands?.map((name) => ({ name, isAll: false }));
    // The spread comes first, so that `radio` and `isAll` replace the values from `filterList`.
    // The list starts with `isAll` true, while each single brand has it false.
    return { ...filterList('lowBrand', '快捷酒店', items), radio: false, isAll: true };
  }
}
