import { type Labels } from '@shared/labels';

/** Whether a trip plan is being modified. */
export enum EModifyStatus {
  NORMAL = 1,
  /** A modification is under approval. */
  MODIFYING = 2,
  MODIFIED = 3,
}

export enum ESex {
  UNIDENTIFIED = 0,
  MALE = 1,
  FEMALE = 2,
}

export enum EAccountOwnerType {
  STAFF = 1,
  AGENCY = 2,
}

export enum EPlaneLevel {
  ECONOMY = 2,
  FIRST = 3,
  BUSINESS = 4,
  PREMIUM_ECONOMY = 5,
}

export const MPlaneLevel: Labels = {
  [EPlaneLevel.ECONOMY]: '经济舱',
  [EPlaneLevel.FIRST]: '头等舱',
  [EPlaneLevel.BUSINESS]: '商务舱',
  [EPlaneLevel.PREMIUM_ECONOMY]: '高端经济舱',
};

export enum ETrainLevel {
  BUSINESS_SEAT = 1,
  FIRST_SEAT = 2,
  SECOND_SEAT = 3,
  PRINCIPAL_SEAT = 4,
  SENIOR_SOFT_SLEEPER = 5,
  SOFT_SLEEPER = 6,
  HARD_SLEEPER = 7,
  SOFT_SEAT = 8,
  HARD_SEAT = 9,
  NO_SEAT = 10,
  PNEUMATIC_HORIZONTAL = 11,
}

export const MTrainLevel: Labels = {
  [ETrainLevel.BUSINESS_SEAT]: '商务座',
  [ETrainLevel.FIRST_SEAT]: '一等座',
  [ETrainLevel.SECOND_SEAT]: '二等座',
  [ETrainLevel.PRINCIPAL_SEAT]: '特等座',
  [ETrainLevel.SENIOR_SOFT_SLEEPER]: '高级软卧',
  [ETrainLevel.SOFT_SLEEPER]: '软卧',
  [ETrainLevel.HARD_SLEEPER]: '硬卧',
  [ETrainLevel.SOFT_SEAT]: '软座',
  [ETrainLevel.HARD_SEAT]: '硬座',
  [ETrainLevel.NO_SEAT]: '无座',
  [ETrainLevel.PNEUMATIC_HORIZONTAL]: '动卧',
};

export enum EHotelLevel {
  FIVE_STAR = 5,
  FOUR_STAR = 4,
  THREE_STAR = 3,
  TWO_STAR = 2,
}

export const MHotelLevel: Labels = {
  [EHotelLevel.FIVE_STAR]: '五星/豪华',
  [EHotelLevel.FOUR_STAR]: '四星/高档',
  [EHotelLevel.THREE_STAR]: '三星/舒适',
  [EHotelLevel.TWO_STAR]: '二星及以下/经济',
};

const labelsOf = (labels: Labels) => (levels?: number[] | null) =>
  (levels ?? []).map((level) => labels[level] ?? '').join('、');

/** Joins the names of several levels, such as "经济舱、头等舱". */
export const enumPlaneLevelToStr = labelsOf(MPlaneLevel);
export const enumTrainLevelToStr = labelsOf(MTrainLevel);
export const enumHotelLevelToStr = labelsOf(MHotelLevel);

/** The regions of travel policies. The servers know them by these Chinese names. */
export const RegionNames = {
  mainland: '中国大陆',
  universalRegion: '通用地区',
  domestic: '国内',
  abroad: '国际',
  specialDistrict: '港澳台',
  hongkong: '香港',
  macao: '澳门',
  taiwan: '台湾',
  firstClassPlace: '中国一类地区',
  secondClassPlace: '中国二类地区',
} as const;

const hongkong = '800000921';
const macao = '800000922';
const taiwan = '800000901';

/** The ids of the regions in the place service. */
export const RegionPlaceIds = {
  domestic: '1814991',
  /** The parent of all places abroad. */
  abroad: '1',
  hongkong,
  macao,
  taiwan,
  specialDistrict: [hongkong, macao, taiwan],
};

/** The kinds of transactions in a coin account. */
export enum tradeType {
  TOPUP = 1,
  DEDUCT = -1,
  AWARD = 3,
  UNLOCK = 2,
  LOCK = -2,
}

/**
 * Names by `tradeType`, for the page with coin details. 2 (`UNLOCK`) and 3 (`AWARD`) look swapped, but are kept as they
 * were.
 */
export const coin_change_str: Labels = {
  1: '收入',
  2: '奖励',
  3: '解锁',
  [-1]: '消费',
  [-2]: '冻结',
};
