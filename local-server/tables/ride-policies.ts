import { table } from '../core/database';

/** What a company lets its staff spend on cars. */
interface RidePolicy {
  companyId: string;
  name: string;
  /** 1: in force. */
  status: number;
}

export const ridePolicies = table<RidePolicy>('RidePolicy');
