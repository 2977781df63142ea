import { type RemoteModules } from '@api/rpc/client';

/**
 * Which operations of the servers' modules change nothing there, beside those by which the stores get and find. They are
 * asked a second time when no answer comes. One that is missing here counts as changing something: it is sent once.
 */
export const lookups: { [Name in keyof RemoteModules]?: (keyof RemoteModules[Name] & string)[] } = {
  auth: ['checkEmailAndMobile', 'checkInvitedLink'],
  coin: ['getCoinAccountByAccountId', 'getCoinTradeRecords'],
  company: ['getCommonSupplier', 'getSelfCompanies'],
  ddtalk: ['getJSAPIConfig'],
  place: ['getCitiesByLetter', 'getCityInfo', 'getParents', 'queryPlace'],
  staff: ['getCompanyStaff', 'getIdentityInfoBy', 'getStaffsByAccountId'],
  travelBudget: ['getCFAgentSupplier', 'getCompanyInfo', 'getTrafficsData', 'getTripTravelPolicy'],
  travelPolicy: [
    'getCompanyRegions',
    'getStaffs',
    'getSubsidyTemplates',
    'getTravelPolicies',
    'getTravelPolicy',
    'getTravelPolicyRegions',
  ],
  tripApprove: ['getOldApproves', 'getTripApprove'],
  tripPlan: ['getOddBudget', 'getTripPlanSave', 'statisticTripBudget'],
  wechat: ['getJSDKParams'],
};
