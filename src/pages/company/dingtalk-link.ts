import { isDingTalk } from '@app/platform/clients';
import { type Company } from '@models/company/company';

/** Whether the company manages departments and staff in the app. Otherwise they come from DingTalk. */
export const isKeptInApp = (company: Company): boolean => !isDingTalk() && !company.isConnectDd;
