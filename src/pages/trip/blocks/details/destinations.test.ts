/*
 * Checks how `destinationsOf` combines a request's stays, city codes and budget lines into cards,
 * and how `dailyAmount` splits an allowance. The helpers `stay` and `line` build the smallest
 * records that these functions read.
 */
import { type TripApprove } from '@models/approval/trip-approve';
import { ETripType } from '@models/trip/trip.enums';
import { dailyAmount, destinationsOf } from './destinations';

const { OUT_TRIP, BACK_TRIP, HOTEL } = ETripType;
const stay = (reason: string, day: number) => ({
  reason,
  latestArrivalDateTime: `2024-03-0${day}T10:00`,
  earliestGoBackDateTime: `2024-03-0${day + 1}T18:00`,
});
/**
 * `type` decides the sort order and `tripType` the times of a journey, so both get the same value.
 */
const line = (id: string, index: number | null, type: ETripType, more = {}) => ({
  id,
  index,
  type,
  tripType: type,
  ...more,
});
const stays = [stay('展会', 1), stay('验收', 3)];

it('groups items by index, sorts them by kind, and makes a card for the way home', () => {
  // The three arrival codes make groups 0 to 2. Index 7 and the null index, which is read as -1,
  // match no group and end up in the last card.
  const budgetInfo = [
    line('home', 2, BACK_TRIP, { originPlace: 'SH', destination: { id: 'HZ' } }),
    line('first hotel', 0, HOTEL),
    line('out', 0, OUT_TRIP, { originPlace: { id: 'HZ' }, destination: { id: 'BJ' }, rawArrPlace: 'LF' }),
    line('second hotel', 0, HOTEL),
    line('astray', 7, HOTEL),
    line('without an index', null, HOTEL),
  ];
  const request = {
    deptCityCode: 'HZ',
    arrivalCityCodes: '["BJ","SH","HZ"]',
    query: JSON.stringify({ isRoundTrip: true, destinationPlacesInfo: stays }),
    budgetInfo: JSON.stringify(budgetInfo),
  };
  // `LF` replaces `BJ` because `rawArrPlace` takes precedence. The two hotels keep their order
  // because the sort is stable. The third card has no stay of its own, so its date is the
  // departure from the second stay.
  expect(destinationsOf(request as TripApprove)).toMatchObject([
    {
      reason: '展会',
      cities: ['HZ', 'LF'],
      dates: '03月01日-03月02日',
      lines: [{ id: 'out', latestArrivalDateTime: '2024-03-01T10:00' }, { id: 'first hotel' }, { id: 'second hotel' }],
    },
    { reason: '验收', cities: [], dates: '03月03日-03月04日', lines: [] },
    {
      reason: '返程',
      cities: ['SH', 'HZ'],
      dates: '03月04日',
      lines: [{ earliestGoBackDateTime: '2024-03-04T18:00' }],
    },
    { title: '其他安排', lines: [{ id: 'astray' }, { id: 'without an index' }] },
  ]);
});

// Without a `deptCityCode`, index 0 isn't treated as the way home although it is the last one, and
// the card shows the first arrival code.
it('shows the only city of a trip without journeys, and no way home', () => {
  const request = { arrivalCityCodes: ['BJ'], query: { isRoundTrip: true, destinationPlacesInfo: [stays[0]] } };
  expect(destinationsOf(request as TripApprove)).toEqual([
    { reason: '展会', cities: ['BJ'], dates: '03月01日-03月02日', lines: [] },
  ]);
});

// 600 / 2 / 3 is 100. A `subsidyDay` of 0 gives way to the 5 days of the line: 600 / 2 / 5 is 60.
// A zero price, no travellers or no days give undefined instead of 0 or Infinity.
it.each([
  [{ price: 600, subsidyDay: 3 }, 2, 5, 100],
  [{ price: 600, subsidyDay: 0 }, 2, 5, 60],
  [{ price: 0 }, 2, 5, undefined],
  [{ price: 600 }, 0, 5, undefined],
  [{ price: 600 }, 2, undefined, undefined],
])('divides %j by %i travellers and %s days: %s', (template, travellers, days, amount) => {
  expect(dailyAmount(template, travellers, days)).toBe(amount);
});
