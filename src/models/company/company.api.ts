import { type Company } from './company';
import { type ESupplierType } from './company.enums';
import { type Supplier } from './supplier';

/** What the server's module `company` offers beside the store's operations. */
interface CompanyApi {
  /** The companies of the signed-in person, also where the login is forbidden. */
  getSelfCompanies(): Promise<Pick<Company, 'id' | 'name' | 'allowLogin'>[]>;
  /** Without a company: the public ones. */
  getSuppliers(params: { companyId: string | null; type: ESupplierType }): Promise<Supplier[]>;
  /** The public supplier whose name is `value`. */
  getCommonSupplier(query: { value: string }): Promise<Pick<Supplier, 'name' | 'logo'> | null>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    company: CompanyApi;
  }
}
