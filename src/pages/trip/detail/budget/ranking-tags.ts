import { kindOfTraffic } from '@models/booking-kinds';
import {
  type BookingPreference,
  type BudgetAnalysis,
  type BudgetSegment,
  ERouteType,
} from '@models/trip/budget-analysis.enums';
import { asList } from '@shared/as-record';
import { type BookingKind } from '@shared/booking-kinds';

export function wayOf({ type, trafficType }: BudgetSegment): BookingKind | undefined {
  if (type === ERouteType.HOTEL) return 'hotel';
  return type === ERouteType.TRAFFIC ? kindOfTraffic(trafficType) : undefined;
}

/**
 * Tags that explain why the server recommends a flight, train or hotel. The company's preferences come first. A tag can
 * appear twice.
 */
export function getRankingDetails(analysis: BudgetAnalysis, isHotelLimit: boolean): string[] {
  const segment = analysis.segments?.[0];
  if (!segment || !isJsonText(analysis.preferSet)) return [];
  return [
    ...(isHotelLimit ? ['满足企业住宿限价要求'] : []),
    ...asList<BookingPreference>(analysis.preferSet).flatMap((preference) => preferenceTag(preference, segment) ?? []),
    ...(analysis.rankingDetails ?? []).flatMap((text) => rankingTag(text, segment) ?? []),
  ];
}

function preferenceTag({ name, options }: BookingPreference, segment: BudgetSegment): string | undefined {
  const way = wayOf(segment);
  if (way === 'plane' && name === 'cheapSupplier' && options?.cheapSuppliers?.length) return '排除廉价航空';
  if (way !== 'train' || name !== 'trainDurationPrefer' || options?.trainDuration == null) return undefined;
  return `${options.trainDuration / 60}小时优先乘坐火车`;
}

/**
 * The server sends a reason as free text with a score at the end. If the text has several known phrases, the first
 * check decides.
 */
function rankingTag(text: string, { duration = 0 }: BudgetSegment): string | undefined {
  const has = (phrase: string) => text.includes(phrase);
  if (has('运行时长'))
    return `运行时长: ${Math.trunc(duration / 60)}h${duration % 60 > 0 ? ` ${duration % 60}min` : ''}`;
  if (has('0次经停')) return '优先直达';
  if (has('时间符合出行条件')) return '满足出发时间、到达时间';
  if (has('包含在廉价供应商') && !has('不包含在廉价供应商')) return '排除廉价航空';
  if (has('价格偏好以上')) return '符合企业差旅政策和价格偏好';
  if (has('距离打分') && text.trim() !== '距离打分0') return '距离目的地最近';
  if (has('用户评分')) return '用户好评优先';
  if (has('符合星级标准')) return '符合企业设定的星级标准';
  if (has('不在供应商黑名单') && text.replace(/\s/g, '') === '不在供应商黑名单0') return '已排除黑名单酒店';
  return undefined;
}

function isJsonText(text: string | undefined): boolean {
  try {
    JSON.parse(text ?? '');
    return true;
  } catch {
    return false;
  }
}
