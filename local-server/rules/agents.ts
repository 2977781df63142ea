/*
 * Finds the agent services open to a company: its own rows if it has some, otherwise the
 * platform's, stored with a null `companyId`.
 */
import { type Database } from '../core/database';
import { type AgentService, agentServices } from '../tables/agents';

export function platformAgents(db: Database): AgentService[] {
  return db.table(agentServices).find({ where: { companyId: null } });
}

export function agentsOf(db: Database, companyId: string): AgentService[] {
  const own = db.table(agentServices).find({ where: { companyId } });
  return own.length ? own : platformAgents(db);
}
