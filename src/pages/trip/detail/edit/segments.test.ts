/*
 * Checks `segmentsOf` with one mixed list of journeys and hotel stays. The fields of the plan
 * alone decide which of the two kinds comes out, and the stub `getCity` answers with a name, with
 * null or with an error.
 */
import { type Place } from '@models/place/place';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { ETripType } from '@models/trip/trip.enums';
import { segmentsOf } from './segments';

const names: Record<string, string> = { hz: '杭州', bj: '北京' };

async function getCity(code?: string | null): Promise<Place | null> {
  // A failed lookup must cost only its own journey, not the whole list.
  if (code === 'lost') throw new Error('cut off');
  return names[code!] ? ({ name: names[code!] } as Place) : null;
}

/**
 * 16:00 UTC on the day before is midnight in UTC+8: `day(1)` is 28 February 16:00 UTC, shown there
 * as 03-01.
 */
const day = (date: number) => new Date(Date.UTC(2030, 2, date - 1, 16));
const journey = (id: string, deptCity: unknown, arrivalCity: string, date: number) => {
  return {
    id,
    type: id === 'back' ? ETripType.BACK_TRIP : ETripType.OUT_TRIP,
    deptCity,
    arrivalCity,
    deptDateTime: day(date),
    arrivalDateTime: day(date),
  };
};
const stay = (id: string, city: string) => {
  return { id, type: ETripType.HOTEL, city, checkInDate: day(1), checkOutDate: day(3) };
};
/**
 * The return journey comes before the outward one, so the test notices a missing sort. The
 * departure city occurs as a plain code and as an object with an id.
 */
const details = [
  journey('back', 'bj', 'hz', 3),
  stay('known', 'bj'),
  journey('failed', 'lost', 'hz', 2),
  journey('unknown', 'hz', 'xx', 2),
  journey('out', { id: 'hz' }, 'bj', 1),
  stay('named', '乌镇'),
] as AnyTripDetail[];

// The journeys `failed` and `unknown` drop out because one of their cities has no name.
it('lists the journeys with known cities, sorted by departure', async () => {
  expect(await segmentsOf({ deptCityCode: 'hz', arrivalCityCodes: ['bj'] }, details, getCity)).toMatchObject([
    { id: 'out', cities: '杭州-北京', dates: '03-01' },
    { id: 'back', cities: '北京-杭州', dates: '03-03' },
  ]);
});

// The arrival cities may also be JSON text. 乌镇 isn't a code that the stub knows, so the text
// itself is shown.
it('lists the hotel stays of a trip without journeys', async () => {
  expect(await segmentsOf({ deptCityCode: '', arrivalCityCodes: '["bj"]' }, details, getCity)).toEqual([
    { id: 'known', cities: '北京', dates: '03-01至03-03' },
    { id: 'named', cities: '乌镇', dates: '03-01至03-03' },
  ]);
});
