/*
 * Passes requests from the booking pages on to functions that the host app supplies at run time.
 * Two factories, `needed` and `orEmpty`, build nearly all the methods as fields, and differ only
 * in how they treat a callback that is missing or throws at once. A call first awaits the
 * connection, which may run the host's setup, and then looks up its callback in `host`. That field
 * starts as `empty`, so even `needed` methods resolve with empty data until `configure` replaces
 * it.
 */
import { Injectable, inject } from '@angular/core';
import { ECertificateType } from './booking.enums';
import { type HostCallbacks } from './host-callbacks';
import { HostConnection } from './host-connection';

/**
 * Each method calls the host app's callback of the same name, which `HostCallbacks` describes. If the host app doesn't
 * configure the booking package, the methods return empty data.
 */
@Injectable({ providedIn: 'root' })
export class ConfigService implements HostCallbacks {
  private readonly connection = inject(HostConnection);
  private host: Partial<HostCallbacks> = empty;

  readonly getBaseData = this.needed('getBaseData');
  readonly getToken = this.needed('getToken');
  readonly getNewToken = this.needed('getNewToken');
  readonly getImgSourceUrl = this.needed('getImgSourceUrl');
  readonly getCurrentUserInfo = this.needed('getCurrentUserInfo');
  readonly hasAlipay = this.needed('hasAlipay');
  readonly orderPay = this.needed('orderPay');

  readonly getCityInfo = this.needed('getCityInfo');
  readonly getHotCityList = this.orEmpty('getHotCityList');
  readonly searchCityByKey = this.orEmpty('searchCityByKey');
  readonly getCitiesByLetter = this.orEmpty('getCitiesByLetter');

  readonly getUserInfo = this.orEmpty('getUserInfo');
  readonly getStaffList = this.orEmpty('getStaffList');
  readonly searchStaffList = this.orEmpty('searchStaffList');

  readonly getTraveller = this.orEmpty('getTraveller');
  readonly getExternalStaffIds = this.orEmpty('getExternalStaffIds');
  readonly createTravellerInfo = this.needed('createTravellerInfo');
  readonly updateTravellerInfo = this.needed('updateTravellerInfo');

  readonly getExternalStaffList = this.orEmpty('getExternalStaffList');
  readonly searchExternalStaffList = this.orEmpty('searchExternalStaffList');
  readonly getExternalStaffId = this.orEmpty('getExternalStaffId');
  readonly createExternalStaff = this.needed('createExternalStaff');
  /**
   * Unlike `updateExternalStaff`, this resolves with an empty `code` if the callback is missing,
   * so a resolved promise alone doesn't mean that the change was saved.
   */
  readonly externalStaff = this.orEmpty('externalStaff');
  readonly updateExternalStaff = this.needed('updateExternalStaff');
  readonly deleteExternalStaff = this.needed('deleteExternalStaff');

  readonly getRootDepartment = this.orEmpty('getRootDepartment');
  readonly getDepartments = this.orEmpty('getDepartments');
  readonly getProjects = this.orEmpty('getProjects');
  readonly getCostCenter = this.orEmpty('getCostCenter');
  readonly getReason = this.orEmpty('getReason');
  readonly getPremiumReason = this.orEmpty('getPremiumReason');

  readonly getBudgets = this.needed('getBudgets');
  readonly getBudgetDetail = this.needed('getBudgetDetail');
  readonly getAvailableRangeDate = this.needed('getAvailableRangeDate');
  readonly findTickets = this.orEmpty('findTickets');

  configure(host: Partial<HostCallbacks>): void {
    // Nothing is merged: after `configure({})`, neither the previous callbacks nor those of
    // `empty` remain. The spread copies only own properties, so methods on a class prototype
    // wouldn't be found.
    this.host = { ...host };
  }

  /** Doesn't wait until the host app has opened its page. */
  async goHome(): Promise<void> {
    await this.connection.ready();
    void call(this.host, 'goHome', []);
  }

  /** A method that rejects if its callback fails or is undefined. */
  private needed<Name extends keyof HostCallbacks>(name: Name): HostCallbacks[Name] {
    return (async (...args: unknown[]) => {
      // `this.host` must be read after this wait, because `configure` may run during it.
      await this.connection.ready();
      return call(this.host, name, args);
    }) as HostCallbacks[Name];
  }

  /** A method that returns empty data if its callback is undefined or throws immediately. A rejection is passed on. */
  private orEmpty<Name extends keyof HostCallbacks>(name: Name): HostCallbacks[Name] {
    return (async (...args: unknown[]) => {
      // Stands outside the `try`, so a failed connection rejects instead of looking like an empty
      // list.
      await this.connection.ready();
      try {
        // Without `await`, the `catch` sees only what `call` throws synchronously. With `return
        // await`, a rejected request would also turn into empty data.
        return call(this.host, name, args);
      } catch {
        return call(empty, name, args);
      }
    }) as HostCallbacks[Name];
  }
}

/**
 * Must not become `async`: calling an undefined callback throws a TypeError right here, and
 * `orEmpty` can catch it only while it isn't wrapped in a promise.
 */
function call(host: Partial<HostCallbacks>, name: keyof HostCallbacks, args: unknown[]): Promise<unknown> {
  return (host[name] as (...args: unknown[]) => Promise<unknown>)(...args);
}

/**
 * Creates a new array for each call, so a caller that changes its result doesn't affect others.
 */
const none = async () => [];
const noToken = async () => ({ token: '' });
const noDocuments = async () => ({ lastCheckType: ECertificateType.ID });
/**
 * `as const` keeps the type of `code` as the literal '', which `WriteReply` accepts; a plain
 * `string` wouldn't compile.
 */
const notWritten = async () => ({ code: '', msg: '', data: '' }) as const;

/**
 * Typed as the full `HostCallbacks`, not a `Partial`, so a new callback doesn't compile until it
 * has a fallback here.
 */
const empty: HostCallbacks = {
  getBaseData: async () => ({ api: '' }),
  getToken: noToken,
  getNewToken: noToken,
  getImgSourceUrl: async () => '',
  getCurrentUserInfo: async () => ({
    ...{ name: '', userFace: '', mobile: '', companyId: '', userId: '' },
    companyInfo: { id: '', name: '', mobile: '' },
  }),
  goHome: async () => {},
  hasAlipay: async () => false,
  orderPay: async () => '',

  getCityInfo: async () => ({ name: '', id: '' }),
  getHotCityList: none,
  searchCityByKey: none,
  getCitiesByLetter: none,

  getUserInfo: none,
  getStaffList: none,
  searchStaffList: none,

  getTraveller: noDocuments,
  getExternalStaffIds: noDocuments,
  createTravellerInfo: notWritten,
  updateTravellerInfo: notWritten,

  getExternalStaffList: none,
  searchExternalStaffList: none,
  getExternalStaffId: async () => ({ name: '', mobile: '', id: '' }),
  createExternalStaff: notWritten,
  externalStaff: notWritten,
  updateExternalStaff: notWritten,
  deleteExternalStaff: notWritten,

  getRootDepartment: async () => ({
    ...{ id: '', code: 0, name: '', isDefault: false, parentId: '', managerId: '', companyId: '' },
    ...{ createdAt: new Date(), updatedAt: new Date(), deletedAt: '' as const, children: false, radio: false },
  }),
  getDepartments: none,
  getProjects: none,
  getCostCenter: none,
  getReason: async () => ({ code: 0, data: [], msg: '', responseTime: 0 }),
  getPremiumReason: none,

  getBudgets: async () => ({ totalPrice: 0, budgetList: [] }),
  getBudgetDetail: async () => ({ type: '', detailId: '', price: 0 }),
  getAvailableRangeDate: async () => ({ days: 0 }),
  // Asks the user nothing and keeps everybody: for the ids ['a', 'b'], the returned function
  // resolves with { travellerIds: ['a', 'b'] }.
  findTickets: async (_, travellerIds) => async () => ({ travellerIds }),
};
