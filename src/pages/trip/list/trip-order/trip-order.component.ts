import { Component, ElementRef, inject, input } from '@angular/core';
import { EPlaneStyleText } from '@app/packages/entry-services';
import { asRecord } from '@shared/as-record';
import { loadedFor } from '@ui/loaded-for';
import { TimePipe } from '@ui/pipes/time.pipe';
import { byStart, spanOf } from './journey-span';
import {
  type FlightFacts,
  type FlightOrder,
  type PrefetchedOrders,
  type TripOrders,
  TripOrdersService,
} from './trip-orders.service';

/** The flights, trains and hotels that are booked for a trip. */
@Component({
  selector: 'trip-order',
  imports: [TimePipe],
  templateUrl: './trip-order.component.html',
  styleUrl: './trip-order.component.scss',
  host: { '[style.min-height.px]': "orders.state === 'loading' ? height : undefined" },
})
export class TripOrderComponent {
  readonly tripId = input.required<string>();
  readonly ahead = input<PrefetchedOrders>();

  private readonly service = inject(TripOrdersService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected height = 0;

  protected readonly orders = loadedFor(this.tripId, async (tripId) => {
    const { flightOrders, trainOrders, hotelOrders } = await this.ordersOf(tripId);
    return {
      flights: flightOrders?.sort(byStart).map((order) => ({ ...order, ...spanOf(order), facts: factsOf(order) })),
      trains: trainOrders?.sort(byStart).map((order) => ({ ...order, ...spanOf(order) })),
      hotels: hotelOrders?.sort(byStart),
    };
  });

  /** Call this when the user returns to the page. Outdated bookings disappear before the new ones are loaded. */
  init(): Promise<void> {
    return this.orders.refresh();
  }

  /** Called when the user leaves the page. Keeps the height during the next load, so cards below don't move. */
  keepHeight(): void {
    this.height = this.element.offsetHeight;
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
