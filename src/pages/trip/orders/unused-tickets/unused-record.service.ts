// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { type Reply, dataOf } from '@api/http/host-api';
import { OrderService } from '@api/http/rest.services';
import { ReserveApiService } from '@app/packages/reserve-api.service';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { urlPath } from '@shared/url-path';
import { type OrderInfoReply, type OrderInformation, informationOf, kindOf } from './order-information';
import { type TicketReminder, unusedTicketsOf } from './unused-tickets';

/** A trip's flight for which the user needs a ticket. */
export interface UnusedRecordParams {
  tripDetailId: string;
  tripPlanId: string;
  deptCityCode: string;
  arrCityCode: string;
}

/** The user's unused flight tickets. */
@Injectable({ providedIn: 'root' })
export class UnusedRecordService {
  private readonly models = inject(ModelsService);
  private readonly cities = inject(CityService);
  private readonly orders = inject(OrderService);
  private readonly suppliers = inject(ReserveApiService);

  /** A trip's item with its cities, and the unused tickets for this route. */
  async forItem({ tripDetailId, deptCityCode: depCode, arrCityCode: arrCode }: UnusedRecordParams) {
    const trip = await this.models.tripDetail.get(tripDetailId);
    const deptCity = await this.cities.fetchCityMap(depCode);
    const arrCity = await this.cities.fetchCityMap(arrCode);
    const path = urlPath`/api/v1/order/tmc/changeRemind`;
    const reply = await this.orders.getOrderList<Reply<TicketReminder[] | null>>(path, { depCode, arrCode });
    return { trip, deptCity, arrCity, order: unusedTicketsOf(dataOf(reply) ?? []) };
  }

  /** The order or, if the server refuses, the text of the refusal. */
  async getPlaneOrderDetail(orderNo: string, tripDetailId: string): Promise<OrderInformation | string> {
    const url = urlPath`/order/getOrderInfo/${orderNo}/${kindOf(orderNo)}`;
    const reply = await this.suppliers.reserveSend<Reply<OrderInfoReply | string> | null>(
      { url, method: 'get', data: { tripDetailId } },
      'noSupplier',
    );
    if (typeof reply?.data === 'string') return reply.data;
    if (reply?.code !== 0 || !reply.data) return reply?.msg || '服务器繁忙，请重新尝试';
    this.suppliers.setAgentType(reply.data.agentType);
    return informationOf(reply.data);
  }
}
