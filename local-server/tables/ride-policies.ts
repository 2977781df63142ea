import { table } from '../core/database';

/** What a company lets its staff spend on cars. */
interface RidePolicy {
  companyId: string;
  name: string;
  /** 1: in force. */
  status: number;
  /** Whoever joins the company gets this one. */
  isDefault?: boolean;
}

export const ridePolicies = table<RidePolicy>('RidePolicy');
