import { type BookingCity, type BookingSearchParams } from './booking-search';
import { type BookingPerson, type BookingTraveller, type TravellerCertificate } from './traveller';

/** The functions that the host app provides. Booking pages call them through `ConfigService`. */
export interface HostCallbacks {
  /** The base address of the booking service, without the path of a `BookingProject`. */
  getBaseData(): Promise<{ api: string }>;
  getToken(): Promise<{ token: string } | undefined>;
  /** Null or undefined if the host app has no token at the moment. */
  getNewToken(): Promise<{ token: string } | null | undefined>;
  /** The folder of the package's pictures, without a slash at the end. */
  getImgSourceUrl(): Promise<string>;
  getCurrentUserInfo(): Promise<CurrentUser>;
  /** Closes the booking pages and opens the host app's first page. */
  goHome(): Promise<void>;
  hasAlipay(): Promise<boolean>;
  /** Opens a payment app. The result "9000" means that the user has paid. */
  orderPay(order: { payType: string; payStr: string }): Promise<string>;

  getCityInfo(code: string): Promise<BookingCity | undefined>;
  getHotCityList(isAbroad: boolean): Promise<BookingCity[]>;
  searchCityByKey(keyword: string): Promise<BookingCity[]>;
  /** `page` starts at 0. */
  getCitiesByLetter(query: { isAbroad: boolean; letter: string; limit: number; page: number }): Promise<BookingCity[]>;

  /** The people may be in another order than `ids`. Unknown ids are left out. */
  getUserInfo(ids: string[]): Promise<BookingPerson[]>;
  getStaffList(query: PeoplePage): Promise<BookingPerson[]>;
  searchStaffList(search: PeopleSearch): Promise<BookingPerson[]>;

  /** The documents of a member of staff or an external contact. */
  getTraveller(id: string): Promise<BookingTraveller>;
  getExternalStaffIds(id: string): Promise<BookingTraveller>;
  /**
   * This method and the next one reject if the host app refuses the document. After success, bookings use this
   * document.
   */
  createTravellerInfo(document: TravellerCertificate): Promise<WriteReply>;
  updateTravellerInfo(document: TravellerCertificate): Promise<WriteReply>;

  getExternalStaffList(query: PeoplePage): Promise<BookingPerson[]>;
  /** The first page has all matches. Further pages are empty. */
  searchExternalStaffList(search: PeopleSearch, list: PeoplePage): Promise<ExternalContact[]>;
  /** Undefined if the contact no longer exists. */
  getExternalStaffId(id: string): Promise<ExternalContact | undefined>;
  /** Takes the contact's name and mobile number from the document. A refusal has a code of `EContactRefusal`. */
  createExternalStaff(companyId: string, document: TravellerCertificate): Promise<WriteReply<BookingPerson>>;
  /** Does the same as `updateExternalStaff`, but a refusal has the code -1 and its message in `data`. */
  externalStaff(id: string, changes: ContactChanges): Promise<WriteReply>;
  updateExternalStaff(id: string, changes: ContactChanges): Promise<WriteReply>;
  /** If the contact was deleted, `msg` is "ok". */
  deleteExternalStaff(id: string): Promise<WriteReply>;

  getRootDepartment(companyId: string): Promise<BookingDepartment>;
  /** Only departments directly below this one. */
  getDepartments(departmentId: string): Promise<BookingDepartment[]>;
  getProjects(companyId: string): Promise<Named[]>;
  /** The cost centres that can be charged for a department or project. Bookings use the first one. */
  getCostCenter(organizeId: string): Promise<Named[]>;
  getReason(companyId: string): Promise<{ code: number; data: TripReason[]; msg: string; responseTime: number }>;
  getPremiumReason(companyId: string): Promise<PremiumReason[]>;

  getBudgets(tripId: string): Promise<TripBudgets>;
  /** Without an id, the result is an empty budget. */
  getBudgetDetail(detailId: string | undefined): Promise<DetailBudget>;
  /** How many days a search may move before or after the planned day. If negative, the day can't change. */
  getAvailableRangeDate(): Promise<{ days: number }>;
  /**
   * Searches for tickets, rooms and unpaid orders that the travellers already have for `item`. The returned function
   * asks the user about them, if there are any. It resolves with the people to book for, or with undefined if the user
   * cancels.
   */
  findTickets(item: ItemKeys, travellerIds: string[]): Promise<() => Promise<PeopleToBook | undefined>>;
}

/** An item of an approved trip. */
export interface ItemKeys {
  tripId: string;
  detailId: string;
}

/** The staff to book for, and a note about the others on the trip. */
export type PeopleToBook = Required<Pick<BookingSearchParams, 'travellerIds'>> &
  Pick<BookingSearchParams, 'travellerNote'>;

export interface CurrentUser {
  /** The id of the user's staff record. */
  userId: string;
  name: string;
  mobile: string;
  userFace?: string | null;
  companyId: string;
  coin?: number;
  coinAccountId?: string;
  /** Compare `budgetType` with `EBudgetType`. */
  companyInfo: { id: string; name: string; mobile: string; budgetType?: number };
}

/** `pageNo` starts at 1. */
export interface PeoplePage {
  companyId: string;
  pageNo: number;
  limit: number;
}

export interface PeopleSearch {
  /** The text that the user typed. */
  val: string;
  pageNo: number;
  limit: number;
}

/** A traveller from outside the company. The host app may add more fields. */
export interface ExternalContact extends BookingPerson {
  companyId?: string;
  companyName?: string | null;
  sex?: number;
}

export type ContactChanges = Pick<BookingPerson, 'name' | 'mobile'>;

export interface WriteReply<Data = unknown> {
  code: number | '';
  msg: string;
  data: Data | '';
}

export interface Named {
  id: string;
  name: string;
}

export interface BookingDepartment extends Named {
  companyId: string;
  code?: string | number | null;
  isDefault?: boolean;
  parentId?: string | null;
  managerId?: string | null;
  createdAt?: Date;
  updatedAt?: Date;
  deletedAt?: Date | '' | null;
  /** For the department picker: whether the department has others below it (`children`), and is chosen (`radio`). */
  children?: boolean;
  radio?: boolean;
}

export interface TripReason {
  id: string;
  reason: string;
  isDefault?: boolean;
  companyId?: string;
}

/** A reason that the user can give for a booking above its budget. */
export interface PremiumReason {
  id: string;
  premiumReason: string;
  isDefault?: boolean;
  companyId?: string;
  createdAt?: Date;
  updatedAt?: Date;
  deletedAt?: Date | null;
}

/** All amounts are for one traveller, in yuan and not rounded. `sharesFor` calculates the amounts for several. */
export interface TripBudgets {
  /** The budget of the whole trip. It can be more than the sum of `budgetList`, which has no allowances. */
  totalPrice: number;
  travellerNum?: number;
  budgetList: DetailBudget[];
}

/** The budget of one item of a trip, for one traveller. */
export interface DetailBudget {
  /** Empty if the item is neither a journey nor a hotel stay, or if there is no item. */
  type: 'OUTTRIP' | 'BACKTRIP' | 'HOTEL' | '';
  detailId: string;
  /** In yuan. */
  price: number;
  /** Only for a stay, like `cityName`: the budget for one night, as a text with all decimals. */
  dayPrice?: string;
  cityName?: string;
  /** Only for a journey. */
  deptcityName?: string;
  arrivalCityName?: string;
}
