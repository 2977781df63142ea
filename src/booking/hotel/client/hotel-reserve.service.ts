import { Injectable, inject } from '@angular/core';
import { inZone } from '@shared/dates';
import { dataOf, recordOf } from '@shared/package-client';
import { type UrlPath, urlPath } from '@shared/url-path';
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

interface Areas {
  airports?: { airportId: Id; chineseName: string }[];
  trains?: { trainId: Id; trainName: string }[];
  businessZonesNew?: { businessZonesId: Id; businessZonesName: string }[];
  polities?: { polityId: Id; polityName: string }[];
}

/** All that the booking service is asked about hotels and their orders. It keeps nothing and shows nothing. */
@Injectable({ providedIn: 'root' })
export class HotelReserveService {
  private readonly http = inject(CFHttpService);
  private readonly clocks = inject(CityClocksService);

  async getHotelList(request: HotelListRequest): Promise<HotelListResult> {
    const result = (await this.post<HotelListResult | null>(urlPath`/hotel/list`, request)) ?? {};
    for (const hotel of result.resultData ?? []) hotel.distance &&= Math.floor(hotel.distance);
    return result;
  }

  getHotelDetail(request: HotelDetailRequest): Promise<HotelDetail | null> {
    return this.post(urlPath`/hotel/detail`, request);
  }

  async creatHotelOrder(request: HotelOrderRequest): Promise<{ tradeId: string }> {
    return recordOf(await this.post(urlPath`/hotel/order/create`, request));
  }

  /** A reply without a list is a failure, an empty list is none. */
  async getHotelOrderList(request: HotelOrderListRequest): Promise<HotelOrderList> {
    const list = await this.post<HotelOrderList | null>(urlPath`/hotel/order/list`, request);
    if (!list?.resultData) throw new Error('');
    await Promise.all(list.resultData.map((order) => this.clocks.setStay(order)));
    return list;
  }

  async getHotelOrderDetail({ orderId }: { orderId: string }): Promise<HotelOrderDetail> {
    const order = dataOf(await this.http.$httpGet<HotelOrderDetail>(urlPath`/hotel/order/detail/${orderId}`));
    const zone = await this.clocks.setStay(order);
    for (const night of [...(order.feeList ?? []), ...(order.dayPrice ?? [])]) {
      if (night.checkInDate) night.checkInDate = inZone(night.checkInDate, zone);
    }
    return order;
  }

  /** The supplier has taken the request when the reply's `cancelResult` is set. */
  hotelOrderCancel(request: { orderNo: string; cancelResult: '' }): Promise<{ cancelResult?: unknown } | null> {
    return this.post(urlPath`/hotel/order/cancel/${request.orderNo}`, request);
  }

  async hotelOrderHistoryList({ orderNo }: { orderNo: string }): Promise<HotelOrderHistoryEntry[] | null> {
    const path = urlPath`/hotel/order/history/${orderNo}`;
    const entries = dataOf(await this.http.$httpGet<HotelOrderHistoryEntry[] | null>(path));
    await Promise.all(entries?.map((entry) => this.clocks.setStay(entry)) ?? []);
    return entries;
  }

  async areaList(cityId: number): Promise<AreaLists> {
    const areas = (await this.getChoices<Areas>(urlPath`/getHotelFilterMessage/${cityId}`)) ?? {};
    const airports = areas.airports?.map((each) => ({ id: Number(each.airportId), name: each.chineseName }));
    const trains = areas.trains?.map((each) => ({ id: Number(each.trainId), name: each.trainName }));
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
    const beds = await this.getChoices<{ itemName: string }[]>(urlPath`/getMaskIndexVm/bedName`);
    const items = beds?.map(({ itemName }) => ({ id: 0, name: itemName }));
    return filterList('bed', '床型', items);
  }

  async hotelBrands(): Promise<HotelFilterList> {
    const brands = await this.getChoices<string[]>(urlPath`/hotelBrands`);
    const items = brands?.map((name) => ({ name, isAll: false }));
    return { ...filterList('lowBrand', '快捷酒店', items), radio: false, isAll: true };
  }

  private async post<Data>(path: UrlPath, body: unknown): Promise<Data> {
    return dataOf(await this.http.$httpPost<Data>(path, body));
  }

  private async getChoices<Data>(path: UrlPath): Promise<Data | null> {
    return dataOf(await this.http.$httpGet<Data | null>(path, 'meringue'));
  }
}
