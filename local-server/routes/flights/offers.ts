/*
 * Lists the flights that can still be booked on a day, shows the cabins of one of them, and
 * translates airlines' class codes to cabin levels. List and detail both start from `onSale`, get
 * the current fares from `faresOf` and share `flightOf` for the reply. Nothing is kept between the
 * two calls, so the detail finds its flight again by places, day and number.
 */
import { ERR } from '@api/errors';
import { date } from '@shared/dates';
import { type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { type Fare, faresOf } from '../../rules/flights/fares';
import { type Airline, airlines } from '../../world/flights/airlines';
import { type Airport, countryOf } from '../../world/flights/airports';
import { type Departure, departuresOf } from '../../world/flights/timetable';

/**
 * `Asked<'date'>` is a request whose body may be absent or lack `date`, which is why the handlers
 * read it with `?.`.
 */
type Asked<Key extends string> = HttpRequest<Partial<Record<Key, string>> | undefined>;

export default {
  /** To change a ticket, the app sends `airlineCode`, because the airline must stay the same. */
  'POST /chengfan-tmc/flight/list': ({ db }, { body }: Asked<'fromPlaceId' | 'toPlaceId' | 'date' | 'airlineCode'>) =>
    onSale(body?.fromPlaceId, body?.toPlaceId, body?.date)
      .filter(({ airline }) => !body?.airlineCode || airline.code === body.airlineCode)
      .map((flight) => flightOf(flight, faresOf(db, flight))),

  'POST /chengfan-tmc/flight/detail': (
    { db },
    { body }: Asked<'departureAirportCode' | 'arrivalAirportCode' | 'date' | 'flightNo'>,
  ) => {
    const all = onSale(body?.departureAirportCode, body?.arrivalAirportCode, body?.date);
    const flight = all.find(({ flightNo }) => flightNo === body?.flightNo);
    // Also happens when the flight has left since the list was shown.
    if (!flight) throw ERR.DATA_NOT_EXIST();
    // Fetched once for both uses, so that the summary's price agrees with the cabins.
    const fares = faresOf(db, flight);
    return [{ ...flightOf(flight, fares), cabins: fares.map(cabinOf) }];
  },

  'POST /chengfan-meringue/airlineSeat/find': (_, { body }: HttpRequest<({ airlineCode?: string } | null)[]>) => {
    if (!Array.isArray(body)) throw ERR.BAD_REQUEST();
    // Starting from `airlines` gives each airline once, even if the request repeats its code, and
    // drops unknown codes without an error.
    return airlines
      .filter(({ code }) => body.some((asked) => asked?.airlineCode === code))
      .flatMap(({ code: airlineCode, seatClasses }) =>
        Object.entries(seatClasses).map(([airlineSeatCode, airlineSeatLevel]) => ({
          airlineCode,
          airlineSeatCode,
          airlineSeatLevel,
        })),
      );
  },
} satisfies Routes;

/** Flights that haven't left yet. `time` begins with the day. */
function onSale(from = '', to = '', time = ''): Departure[] {
  // Cuts off a time such as `T00:00:00.000Z` without converting between zones.
  const day = String(time).slice(0, 10);
  // The day must survive parsing and formatting unchanged, which refuses unreadable text and other
  // notations.
  if (date(day).format('YYYY-MM-DD') !== day) throw ERR.BAD_REQUEST();
  return departuresOf(from, to, day).filter(({ departureTime }) => +departureTime > Date.now());
}

/**
 * The price shown is that of the first fare, so it is the lowest only as long as `faresOf` puts
 * the cheapest first. A flight without fares stays in the list, with null `prices`.
 */
function flightOf(flight: Departure, fares: Fare[]) {
  const { flightNo, airline, aircraft, partner, departureTime, arrivalTime, legs, stopNumber } = flight;
  // `intervalTime` is in seconds: a leg of 135 minutes gives 8100.
  return {
    ...{ flightNo, departureTime, arrivalTime, stopNumber },
    airlineCode: airline.code,
    codeShare: !!partner,
    codeShareFlightNo: partner?.flightNo ?? '',
    contractNo: '',
    multipleSegments: legs.length > 1,
    prices: fares.length ? { currency: money(fares[0].price.ticket), orderMode: 'order' } : null,
    tmc: [...new Set(fares.map(({ supplier }) => supplier))],
    segments: legs.map(({ from, to, minutes }) => ({
      intervalTime: minutes * 60,
      airline: airlineOf(airline),
      codeShareAirline: partner ? airlineOf(partner.airline) : null,
      departurePlace: placeOf(from),
      arrivalPlace: placeOf(to),
      aircraft,
    })),
  };
}

/**
 * `cabinName` carries the letter of the class, and an order must send this letter back as its
 * `cabinCode`, not the `cabinCode` given here. Nine seats are sent as '9', ten as 'A'.
 */
function cabinOf({ letter, cabin, percent, price, seats, supplier, rules }: Fare) {
  // The keys are sent as `feeType`, so renaming one changes the reply. The ticket must stay first,
  // and fees of zero are left out.
  const fees = Object.entries({ TICKET: price.ticket, FUEL: price.fuel, MANTAINACE: price.construction });
  return {
    cabinName: letter,
    cabinCode: cabin,
    discount: percent,
    seatCount: seats > 9 ? 'A' : String(seats),
    feeList: fees.flatMap(([feeType, amount]) => (amount ? { feeType, price: money(amount) } : [])),
    infoChange: { description: rules },
    contractNo: `${supplier}-air`,
    hint: `${supplier}/${letter}`,
    tmc: supplier,
    logoUrl: `assets/chengfan-booking/images/tmc-${supplier}.svg`,
  };
}

/**
 * Sends amounts as text with two decimals: 640 becomes '640.00'.
 */
const money = (value: number) => ({ code: 'CNY', value: value.toFixed(2) });

function airlineOf({ code, name, chineseName, shortName }: Airline) {
  return { code, name, chineseName, chineseAcronymMedium: shortName, countryCode: 'CN' };
}

function placeOf(airport: Airport) {
  const { name, iata, terminal, city } = airport;
  return {
    ...{ airportChineseName: name, airportIata: iata, terminal },
    ...{ cityChineseName: city.name, cityId: city.id, countryChineseName: countryOf(airport) },
  };
}
