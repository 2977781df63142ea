import { ERR } from '@api/errors';
import { type BudgetAnalysis, ERouteType } from '@models/trip/budget-analysis.enums';
import { ETripType } from '@models/trip/trip.enums';
import { type Context } from '../../access/context';
import { type Database } from '../../core/database';
import { type Limits } from '../../tables/travel-policies';
import { type BudgetItem } from '../../tables/trips/budgets';
import { type Approve, approves } from '../../tables/trips/requests';
import { termsOf } from '../travel-policies';

export function needBudget(
  { db, company }: Context,
  id: unknown,
): { item: BudgetItem; request: Approve & { id: string } } {
  for (const request of db.table(approves).find({ where: { companyId: company.id } })) {
    const item = request.data.budgets.find((each) => each.id === id);
    if (item && item.type !== ETripType.SUBSIDY && item.price >= 0) return { item, request };
  }
  throw ERR.DATA_NOT_EXIST();
}

/** Explains a budget with a range of prices and the points for each criterion. */
export function analysisOf(db: Database, item: BudgetItem, request: Approve): BudgetAnalysis {
  const { domestic, abroad } = termsOf(db, request.data.query.travelPolicyId);
  const preferSet = JSON.stringify([
    { name: 'cheapSupplier', options: { cheapSuppliers: ['9C', 'KN'] } },
    { name: 'trainDurationPrefer', options: { trainDuration: 300 } },
  ]);
  const isStay = item.type === ETripType.HOTEL;
  return { ...(isStay ? stay(item, (item.city?.isAbroad && abroad) || domestic) : journey(item)), preferSet };
}

function journey({ price, trafficType, duration }: BudgetItem) {
  const prices = trafficType ? range(price, 0.6, 1.9) : range(price, 0.55, 1.6);
  return {
    segments: [{ type: ERouteType.TRAFFIC, trafficType, duration, ...prices }],
    rankingDetails: [
      `运行时长${duration}分钟 300`,
      '0次经停 500',
      '时间符合出行条件 1000',
      ...(trafficType ? ['不包含在廉价供应商 0'] : []),
      '价格偏好以上 200',
    ],
  };
}

function stay({ price, selectAddress }: BudgetItem, { hotelLevels }: Limits) {
  return {
    segments: [{ type: ERouteType.HOTEL, star: Math.max(2, ...hotelLevels), ...range(price, 0.45, 1.35) }],
    rankingDetails: [
      '符合星级标准 1000',
      `距离打分${selectAddress ? 400 : 0}`,
      '用户评分4.7 300',
      '不在供应商黑名单 0',
      '价格偏好以上 200',
    ],
  };
}

function range(price: number, least: number, most: number) {
  return { price, lowestPrice: Math.round(price * least), highestPrice: Math.round(price * most) };
}
