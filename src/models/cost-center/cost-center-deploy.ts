import { ERR } from '@api/errors';
import {
  Create,
  type Creates,
  Field,
  ModelObject,
  ModelRegistry,
  RemoteCall,
  RemoteLookup,
  Table,
  Types,
  type Values,
} from '@api/model';
import { API } from '@api/rpc/client';

import '../notice/notify.api';
import { type CostCenter } from './cost-center';
import { ECostCenterType } from './cost-center.enums';

/** The budget of a cost centre for one period. The server only sends this record inside other data. */
@Table(ModelRegistry.costCenterDeploy, 'costCenter.CostCenterDeploy')
export class CostCenterDeploy extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.UUID }) costCenterId!: string;
  /** Includes budgets collected from other cost centres. `selfBudget` doesn't. */
  @Field({ type: Types.DOUBLE }) totalBudget?: number | null;
  @Field({ type: Types.DOUBLE }) selfBudget?: number | null;
  @Field({ type: Types.DOUBLE }) totalTempBudget?: number | null;
  @Field({ type: Types.DOUBLE }) selfTempBudget?: number | null;
  @Field({ type: Types.DOUBLE }) expendBudget?: number | null;
  @Field({ type: Types.STRING }) budgetSource?: string | null;
  @Field({ type: Types.JSONB }) collectionInfo?: unknown;
  /** How much of the budget must be spent before `warningPerson` gets a warning. */
  @Field({ type: Types.JSONB }) warningRule?: unknown;
  @Field({ type: Types.JSONB }) warningPerson?: unknown;
  @Field({ type: Types.DATE }) beginDate?: Date | null;
  @Field({ type: Types.DATE }) endDate?: Date | null;
  /** Whether `warningPerson` has already been warned. */
  @Field({ type: Types.BOOLEAN }) isSendNotice?: boolean | null;

  @Create() static create: Creates<CostCenterDeploy>;

  @RemoteCall() setBudgetCollectionInfo!: (collected: unknown[]) => Promise<unknown>;
  @RemoteLookup() getCollectedBudget!: () => Promise<unknown>;
  @RemoteCall() addExpendBudget!: (params: Values) => Promise<unknown>;
  @RemoteCall() reduceSelfBudget!: (params: Values) => Promise<unknown>;
  @RemoteCall() reduceCollectedBudget!: (params: Values) => Promise<unknown>;
  @RemoteCall() resetSelfBudget!: (params: Values) => Promise<unknown>;
  @RemoteCall() addSelfBudget!: (params: Values) => Promise<unknown>;
  @RemoteLookup() getMonthlyBudget!: () => Promise<unknown>;
  @RemoteCall() checkoutBudgetNotice!: (params: Values) => Promise<unknown>;
  @RemoteLookup() getPlanBudget!: (params: Values) => Promise<unknown>;
  @RemoteLookup() getWarningPerson!: () => Promise<unknown>;

  async getCostCenter(): Promise<CostCenter | null> {
    return (await ModelRegistry.costCenter.get(this.costCenterId)) ?? null;
  }

  /**
   * Warns users that the budget is nearly spent. `values` are for the text of the message. The method adds values to
   * the caller's object.
   */
  async sendNotice(userIds: string[], values: Values): Promise<void> {
    const costCenter = await this.getCostCenter();
    if (!costCenter) throw ERR.DATA_NOT_EXIST();
    const type = costCenter.type === ECostCenterType.PROJECT ? 'project' : 'department';
    Object.assign(values, { type, costCenterDeploy: this, costCenter });

    const notify = API.module('notify');
    await Promise.all(userIds.map((userId) => notify.submitNotify({ key: 'vx_budget_warning', values, userId })));
    this.isSendNotice = true;
    await this.save();
  }
}
