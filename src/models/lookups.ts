import { type RemoteModules } from '@api/rpc/client';

/**
 * Operations that only read data, so the app can send them again if no answer comes. Operations that are missing here
 * count as changes and are sent only once. The stores' own operations to get and find always count as reading.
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
