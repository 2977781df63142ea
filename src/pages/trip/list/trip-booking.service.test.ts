/*
 * Runs `TripBookingService.order` against fake services and checks the one search that it opens.
 * Each row gives a trip item and the part of the search that depends on it, while the contact, the
 * travellers and the ids of plan and item are the same for all rows. The fakes return their input
 * almost unchanged, so the expected dates and cities can be read straight from the item and the
 * plan.
 */
import { TestBed } from '@angular/core/testing';
import { type PageStack } from '@app/navigation';
import { BookingSearchService } from '@app/packages/booking-search.service';
import { TripTicketsService } from '@app/packages/trip-tickets.service';
import { CityService } from '@app/services/city.service';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType } from '@models/trip/trip.enums';
import { TripBookingService } from './trip-booking.service';

const contact = { name: '林晓舟', mobile: '13800000002', companyId: 'c' };
/**
 * Journeys take their dates from `destinationPlacesInfo`: March 5 for the way there, March 8 for
 * the way back. Hotel rows carry their own dates and don't need it.
 */
const plan = {
  id: 'trip',
  staffList: ['s1', 's2'],
  newCostCenterId: 'centre',
  query: {
    destinationPlacesInfo: [{ latestArrivalDateTime: '2024-03-05T10:00', earliestGoBackDateTime: '2024-03-08T18:00' }],
  },
} as TripPlan;
const people = { travellerIds: ['s2'], travellerNote: '林晓舟已预订' };
const journey = { deptCity: 'HZ', arrivalCity: 'BJ' };
const stay = { type: ETripType.HOTEL, city: 'BJ', checkInDate: '2024-03-05T10:00', checkOutDate: '2024-03-08T18:00' };

// In the first row `rawDepartPlace` is `XS`, yet the search must leave from `HZ`, the item's
// `deptCity`. The second row passes `budgetInfo` as JSON text. The hotel rows show that a
// landmark's coordinates count only together with its name.
it.each<[string, object, object]>([
  [
    'trafficList',
    { ...journey, type: ETripType.OUT_TRIP, budgetInfo: { index: 0, rawDepartPlace: 'XS' } },
    { searchObj: { departCity: { id: 'HZ' }, arriveCity: { id: 'BJ' }, date: '2024-03-05' }, tripType: 0 },
  ],
  [
    'trafficList',
    { ...journey, type: ETripType.BACK_TRIP, budgetInfo: '{"index":1}' },
    { searchObj: { date: '2024-03-08' } },
  ],
  [
    'hotelList',
    { ...stay, budgetInfo: { selectAddress: { selectName: '', latitude: 39 } } },
    {
      searchObj: { arriveCity: { id: 'BJ' }, inDate: '2024-03-05', outDate: '2024-03-08' },
      landmark: { latitude: null, longitude: null, name: null },
    },
  ],
  [
    'hotelList',
    { ...stay, budgetInfo: { selectAddress: { selectName: '国贸', latitude: 39, longitude: 116 } } },
    { landmark: { latitude: 39, longitude: 116, name: '国贸' } },
  ],
])('opens the %s for an item, and does not wait for the user (case %#)', async (list, item, expected) => {
  // This promise never settles. If `order` awaited it, the test would hang until its timeout.
  const open = vi.fn(() => new Promise(() => {}));
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue(contact as Staff);
  TestBed.configureTestingModule({
    providers: [
      { provide: BookingSearchService, useValue: { open, fetchAhead: () => {} } },
      { provide: TripTicketsService, useValue: { toBook: async () => people } },
      {
        provide: CityService,
        useValue: {
          fetchCityMap: async (id: string) => ({ id, name: id }),
          prepare: async () => {},
          // Returns the time unchanged, so that the results don't depend on a time zone.
          timeIn: (_: unknown, time: unknown) => time,
        },
      },
    ],
  });
  await TestBed.inject(TripBookingService).order({ id: 'item', ...item } as AnyTripDetail, plan, {} as PageStack);
  const ofTrip = {
    contact,
    tripId: 'trip',
    detailId: 'item',
    ...people,
    orderOptions: { costCenterId: 'centre', cause: '' },
  };
  // Comparing the whole list of calls also proves that `open` ran exactly once. The last `{}` is
  // the page stack, passed through from `order`.
  expect(open.mock.calls).toMatchObject([[list, { ...ofTrip, ...expected }, {}]]);
});
