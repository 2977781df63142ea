/*
 * Gives each page of the login area a handle that other code pushes onto the page stack. A handle
 * joins a name, a function that loads the page's module on demand, and the type of the parameters
 * that the page expects. Pages import handles from here, while this code refers to them only
 * through dynamic imports and types, so no circle of static imports arises. A static import of a
 * page class would break that and load the page's code early.
 */
import { page } from '@app/navigation';
import type { ResetPermission } from '@models/staff/auth.api';
import type { ActivationLink } from './active/active.page';
import type { Invitation, InvitationLink } from './invitation';

export const loginPage = page('LoginPage', () => import('./login/login.page').then((m) => m.LoginPage));
export const forgetPwdPage = page('ForgetPwdPage', () =>
  import('./forget-pwd/forget-pwd.page').then((m) => m.ForgetPwdPage),
);
/**
 * The parameter is mandatory: the page sends it to the server along with the new password.
 */
export const resetPwdPage = page<ResetPermission>('ResetPwdPage', () =>
  import('./reset-pwd/reset-pwd.page').then((m) => m.ResetPwdPage),
);
export const changePwdPage = page('ChangePwdPage', () =>
  import('./change-pwd/change-pwd.page').then((m) => m.ChangePwdPage),
);
/**
 * `void` in the type allows opening the page without parameters, for example from a plain button.
 */
export const companyRegisterPage = page<{ promoCode?: string } | void>('CompanyRegisterPage', () =>
  import('./company-register/company-register.page').then((m) => m.CompanyRegisterPage),
);
/**
 * The key is spelled `decrib`, so callers and the page must both use that spelling.
 */
export const companyWelcomePage = page<{ company?: string; decrib?: string } | void>('CompanyWelcomePage', () =>
  import('./company-welcome/company-welcome.page').then((m) => m.CompanyWelcomePage),
);
export const freeCompanyRegisterPage = page<{ phone?: string } | void>('FreeCompanyRegisterPage', () =>
  import('./free-company-register/free-company-register.page').then((m) => m.FreeCompanyRegisterPage),
);
export const freeCompanyWelcomePage = page('FreeCompanyWelcomePage', () =>
  import('./free-company-welcome/free-company-welcome.page').then((m) => m.FreeCompanyWelcomePage),
);
export const invitedStaffOnePage = page<InvitationLink>('InvitedStaffOnePage', () =>
  import('./invited-staff-one/invited-staff-one.page').then((m) => m.InvitedStaffOnePage),
);
export const invalidLinkPage = page('InvalidLinkPage', () =>
  import('./invalid-link/invalid-link.page').then((m) => m.InvalidLinkPage),
);
/**
 * This page and the next two take the same `Invitation`, so one can hand it to another unchanged.
 * The first page of the invitation takes an `InvitationLink` instead.
 */
export const invitedStaffTwoPage = page<Invitation>('InvitedStaffTwoPage', () =>
  import('./invited-staff-two/invited-staff-two.page').then((m) => m.InvitedStaffTwoPage),
);
export const invitedStaffTwoThenNewPage = page<Invitation>('InvitedStaffTwoThenNewPage', () =>
  import('./invited-staff-two-then-new/invited-staff-two-then-new.page').then((m) => m.InvitedStaffTwoThenNewPage),
);
export const invitedStaffTwoThenOldPage = page<Invitation>('InvitedStaffTwoThenOldPage', () =>
  import('./invited-staff-two-then-old/invited-staff-two-then-old.page').then((m) => m.InvitedStaffTwoThenOldPage),
);
/** `inCompany` is the text "true" if the user was already a member of the company. */
export const invitedStaffThreePage = page<{ company: string; inCompany?: string }>('InvitedStaffThreePage', () =>
  import('./invited-staff-three/invited-staff-three.page').then((m) => m.InvitedStaffThreePage),
);
/**
 * `ActivationLink` comes from the page's own module, but as a type import, which vanishes when
 * compiled and so doesn't load the page.
 */
export const activePage = page<ActivationLink>('ActivePage', () =>
  import('./active/active.page').then((m) => m.ActivePage),
);
/** `link` is a percent-encoded URL of the app. */
export const linkSwitchPage = page<{ link?: string; companyId: string }>('LinkSwitchPage', () =>
  import('./link-switch/link-switch.page').then((m) => m.LinkSwitchPage),
);
