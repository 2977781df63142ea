import { type Company } from './company';
import { type ESupplierType } from './company.enums';
import { type Supplier } from './supplier';

/** The server's module `company`. The operations to load, save and delete companies are in `entityTable`. */
interface CompanyApi {
  /** The companies of the signed-in user, including those whose `allowLogin` forbids to sign in. */
  getSelfCompanies(): Promise<Pick<Company, 'id' | 'name' | 'allowLogin'>[]>;
  /** With `companyId: null`, the public suppliers. */
  getSuppliers(params: { companyId: string | null; type: ESupplierType }): Promise<Supplier[]>;
  /** Finds a public supplier by its name, `value`. */
  getCommonSupplier(query: { value: string }): Promise<Pick<Supplier, 'name' | 'logo'> | null>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    company: CompanyApi;
  }
}
