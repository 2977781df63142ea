import { isDingTalk } from '@app/platform/clients';
import { type Company } from '@models/company/company';

/** Whether departments and staff are kept in the app. Otherwise they come from DingTalk's address book. */
export const isKeptInApp = (company: Company): boolean => !isDingTalk() && !company.isConnectDd;
