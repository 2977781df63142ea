import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { EApproveRule, EAutoApproveType } from '../approval/approval.enums';
import { ECompanyRuleType } from './company.enums';

/** Rules for the approval of trips. Only the servers apply them. */
@Table(ModelRegistry.companyRule, 'company.CompanyRule')
export class CompanyRule extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING(50) }) name!: string;
  @Field({ type: Types.TEXT }) description?: string | null;
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.INTEGER, defaultValue: ECompanyRuleType.DEFAULT }) ruleType!: ECompanyRuleType;
  /** The cost centres to which the rule applies. */
  @Field({ type: Types.JSONB, defaultValue: () => [] }) costCenterId!: string[];
  @Field({ type: Types.INTEGER, defaultValue: EAutoApproveType.Disabled }) autoApproveType!: EAutoApproveType;
  // The defaults of this field and of `approveType` are JSON texts, not objects.
  @Field({ type: Types.JSONB, defaultValue: '{"day": 1, "hour": 12, "defaultDelay": 1}' })
  autoApprovePreference!: unknown;
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 10000 }) multistepBudget!: number | string;
  @Field({ type: Types.INTEGER, defaultValue: EApproveRule.FIRST_APPROVE }) approveRule!: EApproveRule;
  @Field({ type: Types.JSONB, defaultValue: '{"department": 0, "project": 0}' }) approveType!: unknown;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isActive!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isDefault!: boolean;

  @Create() static create: Creates<CompanyRule>;
}
