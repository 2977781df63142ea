/*
 * Builds a system notice from a named template and sends it to one staff member. The key picks the
 * template, the template turns the values into title and content, and `notify` delivers them.
 */
import { ERR } from '@api/errors';
import { ENoticeType } from '@models/notice/notice.enums';
import { escapeMarkup } from '@shared/escape-markup';
import { type Operations } from '../access/operations';
import { notify } from '../rules/notices';
import { type CostCenter, type CostCenterDeploy } from '../tables/cost-centers';
import { staffs } from '../tables/staffs';

interface BudgetWarning {
  type: 'department' | 'project';
  costCenter: CostCenter;
  costCenterDeploy: CostCenterDeploy;
}

/**
 * Each template declares its own type of values; `never` lets them share one record. The content
 * is HTML, so the cost center's name is escaped there: a `<` in it shows as text.
 */
const messages: Record<string, (values: never) => { title: string; content: string }> = {
  vx_budget_warning: ({ type, costCenter, costCenterDeploy }: BudgetWarning) => ({
    title: `${costCenter.name}差旅预算预警`,
    content:
      `<p>${type === 'project' ? '项目' : '部门'}“${escapeMarkup(costCenter.name)}”的差旅预算共 ${costCenterDeploy.totalBudget} 元，` +
      `已使用 ${costCenterDeploy.expendBudget} 元。</p>`,
  }),
};

export default {
  submitNotify({ db, guarded }, { key, values, userId }: { key: string; values: never; userId: string }) {
    // An inherited name such as `toString` must not pass as a template key.
    if (!Object.hasOwn(messages, key)) throw ERR.INVALID_ARGUMENT('key');
    notify(db, [guarded(staffs).need(userId).id], { type: ENoticeType.SYSTEM_NOTICE, ...messages[key](values) });
    return true;
  },
} satisfies Operations;
