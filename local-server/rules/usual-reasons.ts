/*
 * Supplies the usual reasons for trips and for booking over budget, and stores a short set of them
 * for a new company. `reasonsOf` only builds records, so sample data can use it as well.
 */
import { type Database } from '../core/database';
import { sampleId } from '../core/samples';
import { premiumRules, reasonTemplates } from '../tables/company-records';

/**
 * Single spaces separate the reasons, so the first part must end with one or two reasons would
 * merge.
 */
const reasons =
  '客户拜访 项目实施 商务洽谈 合同签订 参加展会 技术交流 产品培训 售后维护 供应商考察 招聘面试 公司会议 ' +
  '市场调研 渠道巡检 样品送检 投标述标 设备安装 项目验收 团队建设 财务审计 政府事务 校园宣讲 年度述职 媒体采访';

const premiumReasons = '临时出行，低价票已售完 客户指定航班或酒店 展会期间价格上涨 同行人员统一安排 恶劣天气改签';

/** New companies get this many reasons, because nobody can book without a reason. */
export const usualCount = 4;

/** `premiums` are reasons for booking over budget. */
export function reasonsOf(companyId: string, count?: number) {
  // A `count` of 4 keeps the first four texts; undefined keeps them all. The first becomes the
  // default.
  const entries = (texts: string) =>
    texts
      .split(' ', count)
      .map((text, at) => ({ text, record: { id: sampleId(companyId, text), companyId, isDefault: at === 0 } }));
  return {
    trips: entries(reasons).map(({ text, record }) => ({ ...record, reason: text })),
    premiums: entries(premiumReasons).map(({ text, record }) => ({ ...record, premiumReason: text })),
  };
}

export function addUsualReasons(db: Database, newCompanyId: string): void {
  const { trips, premiums } = reasonsOf(newCompanyId, usualCount);
  for (const reason of trips) db.table(reasonTemplates).create(reason);
  for (const reason of premiums) db.table(premiumRules).create(reason);
}
