import { type Company } from './company';
import { type ESupplierType } from './company.enums';
import { type Supplier } from './supplier';

/** The operations that load, save and delete companies are in `entity-table.ts` instead. */
interface CompanyApi {
  /** Includes companies whose `allowLogin` forbids the login. */
  getSelfCompanies(): Promise<Pick<Company, 'id' | 'name' | 'allowLogin'>[]>;
  /** Null as `companyId` returns the public suppliers. */
  getSuppliers(params: { companyId: string | null; type: ESupplierType }): Promise<Supplier[]>;
  /** `value` is the name of a public supplier. */
  getCommonSupplier(query: { value: string }): Promise<Pick<Supplier, 'name' | 'logo'> | null>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    company: CompanyApi;
  }
}
