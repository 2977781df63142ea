/*
 * Brings flights and trains between two places into one common form, so that recommendations can
 * compare them without knowing their source. For one day, connectionsOf collects both kinds, drops
 * what has left or has no fares, and sorts the rest by departure. Each fare carries the supplier's
 * offer, which is what gets ordered later, while trafficOfferOf reshapes a connection for display,
 * grouped by supplier.
 */
import { EPlaneLevel, MPlaneLevel, MTrainLevel } from '@api/model/enums';
import { ERecommendTrafficType } from '@models/recommendation/recommendation.enums';
import { type TrafficOffer } from '@models/recommendation/traffic-offer';
import { formatDate, HOME_ZONE, type Time } from '@shared/dates';
import { ESupplierNameText } from '../../../src/booking/core/order.enums';
import { type Database } from '../../core/database';
import { type Offer } from '../../tables/orders';
import { type Airport } from '../../world/flights/airports';
import { departuresOf } from '../../world/flights/timetable';
import { placeOf } from '../../world/places';
import { faresOf, flightOfferOf } from '../flights/fares';
import { totalOf } from '../orders/order';
import { suppliersOf, trainOfferOf, trainsOnSale } from '../trains/offers';

const { FLIGHT, TRAIN } = ERecommendTrafficType;

/** A flight or a train on sale. */
export interface Connection {
  type: ERecommendTrafficType;
  no: string;
  airline?: { code: string; shortName: string };
  departureTime: Date;
  arrivalTime: Date;
  originStation: Station;
  destinationStation: Station;
  /** Offers for one person, the cheapest first. `level` is a cabin or a seat class. */
  fares: { level: number; price: number; seats: number; offer: Offer }[];
}

interface Station {
  name: string;
  /**
   * The airport terminal for a flight, empty for a train.
   */
  port: string;
}

/** Finds the flights and trains that can still be booked for the day of `time`. */
export function connectionsOf(db: Database, from: string, to: string, time: Time): Connection[] {
  // The day is the one at the place of departure. For example, 23:30 UTC is already 07:30 on the
  // next day in a UTC+8 city, so that next day is searched.
  const day = formatDate(time, 'YYYY-MM-DD', placeOf(from)?.timezone ?? HOME_ZONE);
  if (!day) return [];
  return [...flights(db, from, to, day), ...trains(db, from, to, day)]
    .filter(({ fares, departureTime }) => fares.length && departureTime.getTime() > Date.now())
    .map((each) => ({ ...each, fares: each.fares.sort((a, b) => a.price - b.price) }))
    .sort((a, b) => a.departureTime.getTime() - b.departureTime.getTime());
}

/** In the form that the module `travelBudget` returns. */
export function trafficOfferOf({ no, airline, fares, departureTime, arrivalTime, ...rest }: Connection): TrafficOffer {
  // Flights and trains number their levels separately, so the type decides which names apply.
  const levels = rest.type === FLIGHT ? MPlaneLevel : MTrainLevel;
  // Suppliers appear in the order of their cheapest fare, because a Set keeps first occurrences
  // and the fares are sorted by price. Fares of A 300, B 320 and A 500 give A with 300 and 500,
  // then B with 320.
  return {
    ...rest,
    airline: `${airline?.shortName ?? ''}${no}`,
    carry: airline?.code,
    departDateTime: departureTime,
    arrivalDateTime: arrivalTime,
    agents: [...new Set(fares.map(({ offer }) => offer.supplier))].map((code) => ({
      name: ESupplierNameText[code]!,
      cabins: fares
        .filter(({ offer }) => offer.supplier === code)
        .map(({ level, price }) => ({ name: levels[level]!, price })),
    })),
  };
}

/** Only direct flights, because the app's card has no room for a change of planes. */
function flights(db: Database, from: string, to: string, day: string): Connection[] {
  const station = ({ name, terminal }: Airport) => ({ name, port: terminal });
  return departuresOf(from, to, day)
    .filter(({ legs }) => legs.length === 1)
    .map((flight) => ({
      type: FLIGHT,
      no: flight.flightNo,
      airline: flight.airline,
      departureTime: flight.departureTime,
      arrivalTime: flight.arrivalTime,
      originStation: station(flight.legs[0].from),
      destinationStation: station(flight.legs[0].to),
      fares: faresOf(db, flight).map((fare) => {
        const level = EPlaneLevel[fare.cabin];
        // Prefers the airline's own class name for this fare letter and falls back to the general
        // name of the cabin.
        const cabinLevel = flight.airline.seatClasses[fare.letter] ?? MPlaneLevel[level]!;
        // The offer gets the place ids of the search, not the airports, which are in the stations
        // above.
        const offer = flightOfferOf(flight, fare, { departureplaceCode: from, arrivalplaceCode: to, cabinLevel });
        return { level, price: totalOf(fare.price), seats: fare.seats, offer };
      }),
    }));
}

/**
 * Each supplier sells each class that has seats left, so two suppliers and three such classes give
 * six fares. There is no airline, so trafficOfferOf shows just the train number.
 */
function trains(db: Database, from: string, to: string, day: string): Connection[] {
  return trainsOnSale(db, from, to, day).map((run) => ({
    type: TRAIN,
    no: run.trainNo,
    departureTime: run.departureTime,
    arrivalTime: run.arrivalTime,
    originStation: { name: run.departureStation, port: '' },
    destinationStation: { name: run.arrivalStation, port: '' },
    fares: suppliersOf(run).flatMap((supplier) =>
      run.classes
        .filter(({ seats }) => seats)
        .map((each) => ({
          ...{ level: each.seatType, price: each.fare, seats: each.seats },
          offer: trainOfferOf(run, each, supplier),
        })),
    ),
  }));
}
