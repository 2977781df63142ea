import { type Company } from './company';

/** What the server's module `company` offers beside the store's operations. */
export interface CompanyApi {
  /** Those of the signed-in person, also where the login is forbidden. */
  getSelfCompanies(): Promise<Pick<Company, 'id' | 'name' | 'allowLogin'>[]>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    company: CompanyApi;
  }
}
