import { type Agent } from '@models/company/agent.enums';
import { table } from '../core/database';

/** A service that a supplier gives a company; without a company, one of the platform's own. */
export interface AgentService extends Agent {
  companyId: string | null;
  supplier: string;
}

export const agentServices = table<AgentService>('AgentService');
