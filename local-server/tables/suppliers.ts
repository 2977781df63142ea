/*
 * Defines a supplier's record, with its booking links for traffic and hotels, and its table in the
 * app's `company` module.
 */
import { type ESupplierType } from '@models/company/company.enums';
import { table } from '../core/database';

export interface Supplier {
  type: ESupplierType;
  name: string;
  /** Null for a public supplier. */
  companyId: string | null;
  isInUse: boolean;
  trafficBookLink?: string;
  hotelBookLink?: string;
  logo?: string;
  supplierKey?: string;
}

export const suppliers = table<Supplier>('Supplier', { module: 'company' });
