import { table } from '../core/database';

/** Only staff with a valid policy can order a car. */
interface RidePolicy {
  companyId: string;
  name: string;
  /** 1: valid. */
  status: number;
  /** New staff get this policy. */
  isDefault?: boolean;
}

export const ridePolicies = table<RidePolicy>('RidePolicy');
