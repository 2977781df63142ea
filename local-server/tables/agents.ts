import { type Agent } from '@models/company/agent.enums';
import { table } from '../core/database';

/** A supplier for one kind of travel. Records without a company are for companies without suppliers of their own. */
export interface AgentService extends Agent {
  companyId: string | null;
  supplier: string;
}

export const agentServices = table<AgentService>('AgentService');
