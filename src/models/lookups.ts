import { type RemoteModules } from '@api/rpc/client';

/**
 * The operations that only read data on the servers. If no answer comes, the app sends them a second time. Operations
 * that are missing here count as changes, so the app sends them only once. Not listed: the stores' own operations to
 * get and find, which always count as reading.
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
