/*
 * Checks that `ordersOf` moves times into the zones of their cities and removes the "--" terminal.
 * The booking reply and the city lookup are stubs, so no request is sent.
 */
import { TestBed } from '@angular/core/testing';
import { OrderService } from '@api/http/rest.services';
import { API } from '@api/rpc/client';
import { formatDate } from '@shared/dates';
import { TripOrdersService } from './trip-orders.service';

it('shows flights and stays in the time zones of their cities, and terminals only if there are several', async () => {
  // Returns the code as the time zone, which is why the city codes in the reply are names of
  // zones.
  const getCityInfo = async ({ cityCode }: { cityCode: string }) => ({ timezone: cityCode });
  vi.spyOn(API, 'module').mockReturnValue({ getCityInfo } as never);
  const flight = { departureTime: '2030-03-01T13:00:00+08:00', arrivalTime: '2030-03-02T03:00:00+08:00' };
  const terminals = { departurePlaceTerminal: 'T4', arrivalPlaceTerminal: '--' };
  const reply = {
    flightOrders: [
      { ...flight, ...terminals, departureplaceCode: 'Asia/Shanghai', arrivalplaceCode: 'America/New_York' },
    ],
    trainOrders: null,
    hotelOrders: [{ placeId: 'America/New_York', checkinTime: '2030-03-03T03:00:00+08:00' }],
  };
  TestBed.configureTestingModule({ providers: [{ provide: OrderService, useValue: { getOrder: async () => reply } }] });
  const { flightOrders, hotelOrders } = await TestBed.inject(TripOrdersService).ordersOf('trip');
  const { departureTime, arrivalTime } = flightOrders![0];
  const shown = [departureTime, arrivalTime, hotelOrders![0].checkinTime].map((time) => formatDate(time, 'D HH:mm'));
  // 03:00 on the 2nd at +08:00 is 19:00 UTC on the 1st. New York is five hours behind UTC in early
  // March, so the arrival shows as 14:00 on the 1st.
  expect(shown).toEqual(['1 13:00', '1 14:00', '2 14:00']);
  expect(flightOrders![0]).toMatchObject({ departurePlaceTerminal: 'T4', arrivalPlaceTerminal: undefined });
});
