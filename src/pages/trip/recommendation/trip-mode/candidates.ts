// Nothing in the app uses this yet.
import { type Place } from '@models/place/place';
import { ERecommendTrafficType } from '@models/recommendation/recommendation.enums';
import {
  type TrafficAgent,
  type TrafficOffer,
  type TrafficPolicy,
  type TrafficStation,
} from '@models/recommendation/traffic-offer';
import { ETripType } from '@models/trip/trip.enums';
import { date, formatDate, HOME_ZONE } from '@shared/dates';
import { hoursAndMinutes } from '@shared/duration';

const { TRAIN, FLIGHT } = ERecommendTrafficType;

/** A flight or a train in the list. */
export interface Candidate extends TrafficOffer {
  departDateTime: Date;
  arrivalDateTime: Date;
  /** The local times of the two cities. */
  departTime: string;
  arrivalTime: string;
  diffTime: string;
  /** The lowest fare, including classes that the travel policy forbids. */
  lowest: number;
  /** The suppliers of this ticket that have a logo, whatever the travel policy allows. */
  agentsValid: string[];
  agents: Required<TrafficAgent>[];
  /** Whether the list of suppliers is open. */
  showFlag?: boolean;
  /** Only for hotels. */
  distance?: number;
  commentScore?: number;
}

type City = Pick<Place, 'timezone'> | null | undefined;

export function agentNames(offers: readonly TrafficOffer[]): string[] {
  return [...new Set(offers.flatMap(({ agents }) => agents ?? []).map(({ name }) => name))];
}

export function candidateOf(offer: TrafficOffer, from: City, to: City, isKnown: (agent: string) => boolean): Candidate {
  const [departure, arrival] = [date(offer.departDateTime), date(offer.arrivalDateTime)];
  const agents = (offer.agents ?? []).map((agent) => ({ ...agent, cabins: agent.cabins ?? [] }));
  return {
    ...offer,
    agents,
    departDateTime: departure.toDate(),
    arrivalDateTime: arrival.toDate(),
    departTime: formatDate(departure, 'HH:mm', from?.timezone || HOME_ZONE),
    arrivalTime: formatDate(arrival, 'HH:mm', to?.timezone || HOME_ZONE),
    diffTime: hoursAndMinutes(arrival.diff(departure, 'minute')),
    lowest: Math.min(...agents.flatMap(({ cabins }) => cabins.map(({ price }) => price))),
    agentsValid: agentNames([offer]).filter(isKnown),
  };
}

const allows = <T>(list: readonly T[] | null | undefined, value: T) => !list || list.includes(value);

/** The flights and trains that the travel policy allows, without forbidden classes. */
export function filtrate(policy: TrafficPolicy, candidates: readonly Candidate[]): Candidate[] {
  return candidates
    .filter(({ type, carry }) => type === TRAIN || (type === FLIGHT && allows(policy.airCompany, carry)))
    .filter(({ type }) => allows(policy.trafficType, type))
    .map((candidate) => {
      const levels = candidate.type === TRAIN ? policy.trainSeat : policy.cabin;
      const agents = candidate.agents
        .map((agent) => ({ ...agent, cabins: agent.cabins.filter(({ name }) => allows(levels, name)) }))
        .filter(({ cabins }) => cabins.length);
      return { ...candidate, agents };
    })
    .filter(({ agents }) => agents.length);
}

export function cheapestOf({ cabins }: Required<TrafficAgent>): { name: string; price: number } {
  return cabins.reduce((cheapest, cabin) => (cabin.price < cheapest.price ? cabin : cheapest));
}

export function stationName({ name, code, port }: TrafficStation): string {
  return name || `${code ?? ''}${port ?? ''}`;
}

type Order = (a: Candidate, b: Candidate) => number;

const sortByUpRight =
  (field: keyof Candidate): Order =>
  (a, b) =>
    Number(a[field]) - Number(b[field]);

const sortBy =
  (field: keyof Candidate): Order =>
  (a, b) =>
    sortByUpRight(field)(b, a);

export function sortsFor(kind: ETripType): Record<string, Order> {
  return kind === ETripType.HOTEL
    ? { 价格排序: sortByUpRight('lowest'), 距离排序: sortByUpRight('distance'), 评分排序: sortBy('commentScore') }
    : {
        出发时间: sortByUpRight('departDateTime'),
        到达时间: sortByUpRight('arrivalDateTime'),
        价格排序: sortByUpRight('lowest'),
      };
}
