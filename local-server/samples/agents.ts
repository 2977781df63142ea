/*
 * Builds the sample list of booking services, some general and some set up for one company. Each
 * row of `services` becomes one record.
 */
import { EAgentServiceType, EAgentStatus } from '@models/company/agent.enums';
import { samplesOf } from '../core/database';
import { sampleId } from '../core/samples';
import { agentServices } from '../tables/agents';
import { hemu, yunling } from './people';

/**
 * Short names keep the table below readable. In each row, `service` and `type` differ only for
 * bookings abroad, which run on a domestic service.
 */
const { FLIGHT, TRAIN, HOTEL_PREPAY, FLIGHT_ABROAD, HOTEL_ABROAD } = EAgentServiceType;
const { OK_USE, WAIT_USE } = EAgentStatus;

/** The samples contain no supplier of train tickets abroad, and the second company can't book hotels yet. */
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

/**
 * The supplier follows `service`, not `type`, so hotels abroad get the hotel supplier. A null
 * company stays null. Ids come from the position, so inserting a row shifts the ids after it.
 */
export const agentServiceSamples = samplesOf(agentServices, () =>
  services.map(([company, service, type, status], at) => ({
    id: sampleId('agentService', at),
    companyId: company && sampleId('company', company),
    supplier: service === HOTEL_PREPAY ? 'ctrip' : 'meiya',
    ...{ service, type, status },
  })),
);
