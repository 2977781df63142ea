import { type Agent } from '@models/company/agent.enums';
import { table } from '../core/database';

/**
 * A supplier from which a company can book one kind of travel. Records without a company are for all companies that
 * have no suppliers of their own.
 */
export interface AgentService extends Agent {
  companyId: string | null;
  supplier: string;
}

export const agentServices = table<AgentService>('AgentService');
