/*
 * Holds the tables of records that belong to a company, with their sample rows. The reasons for
 * trips and for premiums are built by one function from two texts, both for the samples and for
 * companies created later, so ids and defaults follow the same scheme everywhere. The other tables
 * have samples for the first company only.
 */
import { EMoneyChangeType } from '@models/company/company.enums';
import { table, type Database } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { anlan, hemu, yunling } from './people';

/*
 * What a company offers its travellers to choose from, and small records that hang off it.
 */

const companyId = sampleId('company', yunling);

export interface ReasonTemplate {
  companyId: string;
  reason: string;
  isDefault: boolean;
}

/**
 * Split at each space, so the first part must end with one. The order counts: the first reason
 * becomes the default, and a short list takes its reasons from the start.
 */
const reasons =
  '客户拜访 项目实施 商务洽谈 合同签订 参加展会 技术交流 产品培训 售后维护 供应商考察 招聘面试 公司会议 ' +
  '市场调研 渠道巡检 样品送检 投标述标 设备安装 项目验收 团队建设 财务审计 政府事务 校园宣讲 年度述职 媒体采访';

export interface PremiumRule {
  companyId: string;
  premiumReason: string;
  isDefault: boolean;
}

const premiumReasons = '临时出行，低价票已售完 客户指定航班或酒店 展会期间价格上涨 同行人员统一安排 恶劣天气改签';

/** Every company starts with the first few: without a reason nobody can book. */
const usual = 4;

/**
 * Without a count, `split` returns all the texts; with 4, the five premium reasons become four. An
 * id depends only on the company and the text, so a text must not occur twice in a list.
 */
function reasonsOf(companyId: string, count?: number) {
  const entries = (texts: string) =>
    texts
      .split(' ', count)
      .map((text, at) => ({ text, record: { id: sampleId(companyId, text), companyId, isDefault: at === 0 } }));
  return {
    trips: entries(reasons).map(({ text, record }) => ({ ...record, reason: text })),
    premiums: entries(premiumReasons).map(({ text, record }) => ({ ...record, premiumReason: text })),
  };
}

const sampleReasons = [
  reasonsOf(companyId),
  ...[hemu, anlan].map((name) => reasonsOf(sampleId('company', name), usual)),
];
/**
 * The position starts again at 0 for each company's list: the first reason is 400 days old, the
 * next 399, so sorting by creation date keeps the order of the text.
 */
const dated = <R>(record: R, at: number) => ({ ...record, createdAt: daysAgo(400 - at) });

export const reasonTemplates = table<ReasonTemplate>('ReasonTemplate', () =>
  sampleReasons.flatMap(({ trips }) => trips.map(dated)),
);

export const premiumRules = table<PremiumRule>('PremiumRule', () =>
  sampleReasons.flatMap(({ premiums }) => premiums.map(dated)),
);

/**
 * Meant for a company without reasons: a second call would derive the same ids again.
 */
export function addUsualReasons(db: Database, newCompanyId: string): void {
  const { trips, premiums } = reasonsOf(newCompanyId, usual);
  for (const reason of trips) db.table(reasonTemplates).create(reason);
  for (const reason of premiums) db.table(premiumRules).create(reason);
}

/** Somebody who books without an approved trip. */
export interface NoNeedApproveUser {
  companyId: string;
  staffId: string;
  name: string;
  mobile: string;
}

export const noNeedApproveUsers = table<NoNeedApproveUser>('NoNeedApproveUser', () => [
  {
    id: sampleId('noNeedApproveUser', '沈知远'),
    companyId,
    staffId: sampleId('staff', yunling, '沈知远'),
    name: '沈知远',
    mobile: '13800000001',
  },
]);

export interface MoneyChange {
  companyId: string;
  userId?: string;
  money: number;
  channel: number;
  status: number;
  type: EMoneyChangeType;
  remark: string;
}

/**
 * Rows 0, 6, 12 and 18 are top-ups of 50000, the others charges: row 1 is 1280.5 + 37 = 1317.5,
 * nine days ago. Amounts are positive either way, and `type` tells the direction.
 */
export const moneyChanges = table<MoneyChange>('MoneyChange', () =>
  Array.from({ length: 24 }, (_, at) => ({
    id: sampleId('moneyChange', at),
    createdAt: daysAgo(at * 9),
    companyId,
    userId: sampleId('staff', yunling, '罗文静'),
    money: at % 6 ? 1280.5 + at * 37 : 50000,
    channel: 0,
    status: 1,
    type: at % 6 ? EMoneyChangeType.CONSUME : EMoneyChangeType.INCOME,
    remark: at % 6 ? '差旅订单扣款' : '企业账户充值',
  })),
);
