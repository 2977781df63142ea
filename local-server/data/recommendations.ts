import { EPlaneLevel, ETrainLevel } from '@api/model/enums';
import { ERecommendTrafficType, EStepType } from '@models/recommendation/recommendation.enums';
import { EPlanStatus, ETripType } from '@models/trip/trip.enums';
import { table } from '../core/database';
import { sampleId } from '../core/samples';
import { yunling } from './people';
import { type BudgetItem } from './trips/budget';
import { sampleTrips } from './trips/samples';

/** A journey or a stay that is offered for a trip. */
export interface TravelRoute {
  type: EStepType;
  /** Place in the solution, counted from 1. */
  step: number;
  /** The journey or the stay, with its price. */
  route: { price: number } & Record<string, unknown>;
  budgetId: string;
  approveId: string;
}

/** A way to make a whole trip. */
export interface TravelSolution {
  title: string;
  reason: string;
  /** Ids of the routes, one for each step. */
  routes: string[];
  recommended: boolean;
  isAdopted: boolean;
  approveId: string;
  index: number;
}

/** What the solutions of a trip differ in: the share of the budget, and what that buys. */
const styles = [
  {
    title: '省钱优先',
    reason: '总价最低，节省金额计入奖励',

    share: 0.68,
    room: '标准双床房',
    stars: '商务酒店',
  },
  { title: '时间合适', reason: '到达时间宽裕，无需早起', share: 0.82, room: '高级大床房', stars: '精选酒店' },
  {
    title: '舒适优先',
    reason: '直达且靠近目的地，价格在标准以内',

    share: 0.97,
    room: '豪华大床房',
    stars: '国际酒店',
  },
];

type Stored<R> = R & { id: string };

/** The solutions that are recommended for an approved trip. `budgets` are what may be spent on its parts. */
export function recommend(approveId: string, budgets: readonly BudgetItem[]) {
  const parts = budgets.filter(({ type }) => type !== ETripType.SUBSIDY);
  const routes: Stored<TravelRoute>[] = [];
  const solutions = styles.map(({ title, reason }, index): Stored<TravelSolution> => {
    const own = parts.map((budget, at): Stored<TravelRoute> => {
      const isStay = budget.type === ETripType.HOTEL;
      return {
        id: sampleId('travelRoute', budget.id, index),
        type: isStay ? EStepType.HOTEL : EStepType.TRAFFIC,
        step: at + 1,
        route: isStay ? stay(budget, index) : journey(budget, index),
        budgetId: budget.id,
        approveId,
      };
    });
    routes.push(...own);
    return {
      id: sampleId('travelSolution', approveId, index),
      title,
      reason,
      routes: own.map(({ id }) => id),
      recommended: index === 0,
      isAdopted: false,
      approveId,
      index,
    };
  });
  return { solutions, routes };
}

function journey({ type, price, leaveDate, originPlace, destination, trafficType }: BudgetItem, index: number) {
  const isFlight = trafficType === ERecommendTrafficType.FLIGHT;
  const duration = (isFlight ? 135 : 70) + index * 10;
  // On the way out the date is when the traveller has to be there, on the way home when they are free to go.
  const minutes = type === ETripType.BACK_TRIP ? 40 + index * 50 : (index - 3) * 30 - duration;
  const departure = leaveDate!.getTime() + minutes * 60_000;
  const [from, to] = [originPlace!, destination!];
  return {
    price: Math.round(price * styles[index].share),
    trafficType,
    no: isFlight ? `${['MU', 'CZ', 'CA'][index]}${5127 + index * 36}` : `G${7317 + index * 28}`,
    ...(isFlight && { carry: ['东方航空', '南方航空', '中国国航'][index] }),
    cabin: isFlight ? EPlaneLevel.ECONOMY : ETrainLevel.SECOND_SEAT,
    departTime: new Date(departure).toJSON(),
    arrivalTime: new Date(departure + duration * 60_000).toJSON(),
    duration,
    originStation: { name: `${from.name}${isFlight ? '机场' : '东站'}`, port: isFlight ? 'T3' : '' },
    destinationStation: { name: `${to.name}${isFlight ? '机场' : '南站'}`, port: isFlight ? 'T2' : '' },
    fromCity: from.id,
    toCity: to.id,
  };
}

function stay({ price, city, cityName, checkInDate, checkOutDate, duringDays }: BudgetItem, index: number) {
  const { share, room, stars } = styles[index];
  return {
    price: Math.round(price * share),
    name: `${cityName}${stars}`,
    address: `${cityName}市中心大道 ${100 + index * 28} 号`,
    telephone: `400-820-${1200 + index}`,
    roomType: room,
    roomSize: 22 + index * 8,
    bedType: index ? '大床 1.8 米' : '双床 1.2 米',
    windowType: '有窗',
    meals: index ? '含双早' : '不含早',
    cancellation: '入住当日 18:00 前可免费取消',
    checkInDate: checkInDate!.toJSON(),
    checkOutDate: checkOutDate!.toJSON(),
    duringDays,
    city: city!.id,
  };
}

const samples = () =>
  sampleTrips()
    .filter(({ plan }) => plan?.status === EPlanStatus.WAIT_RESERVE)
    .filter(({ approve }) => approve.submitter === sampleId('staff', yunling, '林晓舟'))
    .map(({ approve }) => recommend(approve.id, approve.data.budgets));

/** For one trip the traveller has taken what was recommended. */
const adopted = sampleId('travelSolution', sampleId('trip', '林晓舟', 21), 0);

export const travelSolutions = table<TravelSolution>('TravelSolution', () =>
  samples().flatMap(({ solutions }) => solutions.map((each) => ({ ...each, isAdopted: each.id === adopted }))),
);

export const travelRoutes = table<TravelRoute>('TravelRoute', () => samples().flatMap(({ routes }) => routes));
