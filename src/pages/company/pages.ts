/*
 * Declares the handles through which the pages of the company area are opened. Each handle joins a
 * name to a dynamic import, so a page's code is fetched only when its loader runs. That also lets
 * a page import its own handle from here, as the policy page does to read its parameters, without
 * a circular import at load time. The models and services are imported as types only and add no
 * code. The first type argument describes the parameters that a caller must pass and that
 * `pageParams` returns.
 */
import { page } from '@app/navigation';
import type { AccordHotel } from '@models/company/accord-hotel';
import type { Department } from '@models/company/department';
import type { Place } from '@models/place/place';
import type { Staff } from '@models/staff/staff';
import type { PagedList } from '@shared/paged-list';
import type { DepartmentChoice, StaffMove } from './departments/departments.service';
import type { StaffEntry } from './departments/staff-entry';
import type { ShareWays } from './invitation/share-panel.page';
import type { MappedTrip } from './staff-map/mapped-trips';

/**
 * The name is a plain string. If the class is renamed, the compiler reports the loader below but
 * not this text.
 */
export const manageIndexPage = page('ManageIndexPage', () =>
  import('./manage-index/manage-index.page').then((m) => m.ManageIndexPage),
);
export const setApprovePage = page('SetApprovePage', () =>
  import('./approval-setting/set-approve.page').then((m) => m.SetApprovePage),
);

/**
 * `void` allows opening the page with no argument at all, as the management menu does, so the page
 * has to cope without a `departmentId`.
 */
export const departmentPage = page<{ departmentId?: string } | void>('DepartmentPage', () =>
  import('./departments/department.page').then((m) => m.DepartmentPage),
);
/**
 * Takes the whole department, so the caller must have loaded it before opening the page.
 */
export const setDepartmentPage = page<{ department: Department }, { destroy: true }>('SetDepartmentPage', () =>
  import('./departments/set-department.page').then((m) => m.SetDepartmentPage),
);
export const addChildDepartmentPage = page<{ rootDepartment: Department }, Department>('AddChildDepartmentPage', () =>
  import('./departments/add-child-department.page').then((m) => m.AddChildDepartmentPage),
);
export const parentDepartmentPage = page<void, Department>('ParentDepartmentPage', () =>
  import('./departments/parent-department.page').then((m) => m.ParentDepartmentPage),
);
export const showManagerPage = page<{ department: Department; staffs: Staff[] }, Staff>('ShowManagerPage', () =>
  import('./departments/show-manager.page').then((m) => m.ShowManagerPage),
);
export const staffSetDepartmentPage = page<DepartmentChoice, Department[]>('StaffSetDepartmentPage', () =>
  import('./departments/staff-set-department.page').then((m) => m.StaffSetDepartmentPage),
);
/**
 * Takes the `PagedList` itself and not just its items, so the page can also reach the list's state
 * and its loading methods.
 */
export const multipleMovePage = page<{ staffs: PagedList<StaffEntry>; department: Department }, StaffMove>(
  'MultipleMovePage',
  () => import('./departments/multiple-move.page').then((m) => m.MultipleMovePage),
);

export const staffDetailPage = page<{ staffId: string; isLeaveStaff?: boolean }>('StaffDetailPage', () =>
  import('./staff/staff-detail.page').then((m) => m.StaffDetailPage),
);
/**
 * Unlike the detail page above, which needs a `staffId`, this one can be opened with or without
 * one.
 */
export const newStaffPage = page<{ staffId?: string } | void>('NewStaffPage', () =>
  import('./staff/new-staff.page').then((m) => m.NewStaffPage),
);
export const addStaffPage = page('AddStaffPage', () => import('./staff/add-staff.page').then((m) => m.AddStaffPage));
export const staffInvitedPage = page('StaffInvitedPage', () =>
  import('./invitation/staff-invited.page').then((m) => m.StaffInvitedPage),
);
/**
 * `StaffInvitedPage` opens this as a sheet and supplies the ways of sharing, so the panel needs no
 * access to the link field itself.
 */
export const sharePanelPage = page<ShareWays>('SharePanelPage', () =>
  import('./invitation/share-panel.page').then((m) => m.SharePanelPage),
);

export const travelPolicyIndexPage = page('TravelPolicyIndexPage', () =>
  import('./policies/travel-policy-index.page').then((m) => m.TravelPolicyIndexPage),
);
/**
 * Only the id is passed. The page loads the policy again and doesn't depend on the row that was
 * tapped.
 */
export const showPolicyPage = page<{ policyId: string }>('ShowPolicyPage', () =>
  import('./policies/show-policy.page').then((m) => m.ShowPolicyPage),
);

export const accordHotelPage = page('AccordHotelPage', () =>
  import('./hotels/accord-hotel.page').then((m) => m.AccordHotelPage),
);
/**
 * The list `accordhotel` is required even if it is empty, while `revisedata` may be left out.
 */
export const addAccordhotelPage = page<{ accordhotel: AccordHotel[]; revisedata?: AccordHotel }>(
  'AddAccordhotelPage',
  () => import('./hotels/add-accordhotel.page').then((m) => m.AddAccordhotelPage),
);
export const accordCitylistPage = page<{ accordhotel: AccordHotel[] }, Place>('AccordCitylistPage', () =>
  import('./hotels/accord-citylist.page').then((m) => m.AccordCitylistPage),
);

export const staffMapPage = page('StaffMapPage', () =>
  import('./staff-map/staff-map.page').then((m) => m.StaffMapPage),
);
/**
 * Expects the trips of a single city as the map holds them, with the companions' records still
 * included. The page filters those out itself.
 */
export const staffMapTpPage = page<{ tripPlans: MappedTrip[] }>('StaffMapTpPage', () =>
  import('./staff-map/staff-map-tp.page').then((m) => m.StaffMapTpPage),
);

export const changeOwnerPage = page<{ staffId: string }>('ChangeOwnerPage', () =>
  import('./account/change-owner.page').then((m) => m.ChangeOwnerPage),
);
export const switchCompanyPage = page('SwitchCompanyPage', () =>
  import('./account/switch-company.page').then((m) => m.SwitchCompanyPage),
);
export const otherServerPage = page('OtherServerPage', () =>
  import('./customer-service/other-server.page').then((m) => m.OtherServerPage),
);
export const dingServerPage = page('DingServerPage', () =>
  import('./customer-service/ding-server.page').then((m) => m.DingServerPage),
);
