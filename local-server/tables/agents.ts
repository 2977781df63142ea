import { type Agent } from '@models/company/agent.enums';
import { table } from '../core/database';

/** A supplier's service for a company. Services without a company are for all companies that have none of their own. */
export interface AgentService extends Agent {
  companyId: string | null;
  supplier: string;
}

export const agentServices = table<AgentService>('AgentService');
