import { Component, inject, input } from '@angular/core';
import { EPlaneStyleText } from '@app/packages/entry-services';
import { asRecord } from '@shared/as-record';
import { loadedFor } from '@ui/loaded-for';
import { TimePipe } from '@ui/pipes/time.pipe';
import { byStart, spanOf } from './journey-span';
import {
  type FlightFacts,
  type FlightOrder,
  type OrdersAhead,
  type TripOrders,
  TripOrdersService,
} from './trip-orders.service';

/** The flights, trains and hotels that are booked for a trip; nothing where there are none. */
@Component({
  selector: 'trip-order',
  imports: [TimePipe],
  templateUrl: './trip-order.component.html',
  styleUrl: './trip-order.component.scss',
})
export class TripOrderComponent {
  readonly tripId = input.required<string>();
  readonly ahead = input<OrdersAhead>();

  private readonly service = inject(TripOrdersService);

  protected readonly orders = loadedFor(this.tripId, async (tripId) => {
    const { flightOrders, trainOrders, hotelOrders } = await this.ordersOf(tripId);
    return {
      flights: flightOrders?.sort(byStart).map((order) => ({ ...order, ...spanOf(order), facts: factsOf(order) })),
      trains: trainOrders?.sort(byStart).map((order) => ({ ...order, ...spanOf(order) })),
      hotels: hotelOrders?.sort(byStart),
    };
  });

  init(): Promise<void> {
    return this.orders.reload();
  }

  private ordersOf(tripId: string): Promise<TripOrders> {
    const asked = this.ahead()?.get(tripId);
    this.ahead()?.delete(tripId);
    return asked ?? this.service.ordersOf(tripId);
  }
}

function factsOf({ cabinLevel, cabinCode, flightDetail }: FlightOrder): string {
  const { aircraft, hasBreakfast, codeShare } = asRecord<FlightFacts>(flightDetail) ?? {};
  const size = EPlaneStyleText[aircraft?.shape ?? ''];
  return [
    `${cabinLevel ?? ''}/${cabinCode ?? ''}`,
    ...(size ? [`${aircraft?.code ?? ''}(${size})`] : []),
    hasBreakfast ? '有餐食' : '无餐食',
    codeShare ? '共享航班' : '非共享航班',
  ].join(' | ');
}
