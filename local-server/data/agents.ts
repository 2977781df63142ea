import { type Agent, EAgentServiceType, EAgentStatus } from '@models/company/agent.enums';
import { table, type Database } from '../core/database';
import { sampleId } from '../core/samples';
import { hemu, yunling } from './people';

/** A service that a supplier gives a company; without a company, one of the platform's own. */
export interface AgentService extends Agent {
  companyId: string | null;
  supplier: string;
}

const { FLIGHT, TRAIN, HOTEL_PREPAY, FLIGHT_ABROAD, HOTEL_ABROAD } = EAgentServiceType;
const { OK_USE, WAIT_USE } = EAgentStatus;

/** Nobody sells trains abroad, and the hotels of the second company are not in use yet. */
const services: [company: string | null, service: EAgentServiceType, type: EAgentServiceType, status: EAgentStatus][] =
  [
    [null, FLIGHT, FLIGHT, OK_USE],
    [null, TRAIN, TRAIN, OK_USE],
    [null, HOTEL_PREPAY, HOTEL_PREPAY, OK_USE],
    [null, HOTEL_PREPAY, HOTEL_ABROAD, OK_USE],
    [yunling, FLIGHT, FLIGHT, OK_USE],
    [yunling, FLIGHT, FLIGHT_ABROAD, OK_USE],
    [yunling, TRAIN, TRAIN, OK_USE],
    [yunling, HOTEL_PREPAY, HOTEL_PREPAY, OK_USE],
    [hemu, FLIGHT, FLIGHT, OK_USE],
    [hemu, TRAIN, TRAIN, OK_USE],
    [hemu, HOTEL_PREPAY, HOTEL_PREPAY, WAIT_USE],
  ];

export const agentServices = table<AgentService>('AgentService', () =>
  services.map(([company, service, type, status], at) => ({
    id: sampleId('agentService', at),
    companyId: company && sampleId('company', company),
    supplier: service === HOTEL_PREPAY ? 'ctrip' : 'meiya',
    ...{ service, type, status },
  })),
);

export function platformAgents(db: Database): AgentService[] {
  return db.table(agentServices).find({ where: { companyId: null } });
}

/** A company without contracts of its own books under those of the platform. */
export function agentsOf(db: Database, companyId: string): AgentService[] {
  const own = db.table(agentServices).find({ where: { companyId } });
  return own.length ? own : platformAgents(db);
}
