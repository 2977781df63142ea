import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { EOrderStatus, ETripType } from '@models/trip/trip.enums';
import { patience } from '@shared/patience';
import { BookingPeopleService } from './booking-callbacks/booking-people.service';
import { BookingService } from './entry-services';
import { TripTicketsService } from './trip-tickets.service';

it('books for all when nobody tells in time who has a ticket, before the tap that waits for it is given up', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockReturnValue();
  const useValue = { getTripOrders: () => new Promise(() => {}), cityMap: {} };
  TestBed.configureTestingModule({
    providers: [BookingService, BookingPeopleService, CityService, ModelsService, Overlays].map((provide) => ({
      provide,
      useValue,
    })),
  });
  const travellers = ['s1', 's2'];
  const plan = { id: 'trip', staffList: travellers, staffListSnapshot: travellers.map((id) => ({ id, name: id })) };
  const item = { id: 'out', type: ETripType.OUT_TRIP, reserveStatus: EOrderStatus.WAIT_SUBMIT };
  const found = vi.fn();
  void TestBed.inject(TripTicketsService)
    .toBook(item as AnyTripDetail, plan as TripPlan)
    .then(found);
  await vi.advanceTimersByTimeAsync(patience - 1);
  expect(found.mock.calls).toEqual([[{ travellerIds: travellers }]]);
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});
