import { type BookingCity, type BookingSearchParams } from './booking-search';
import { type BookingPerson, type BookingTraveller, type TravellerCertificate } from './traveller';

/** All that the package asks of the app it runs in. Pages ask through `ConfigService`. */
export interface HostCallbacks {
  /** Where the booking service is: the package adds the path of a project. */
  getBaseData(): Promise<{ api: string }>;
  getToken(): Promise<{ token: string } | undefined>;
  /** The token that requests carry; nothing when none can be had just now. */
  getNewToken(): Promise<{ token: string } | null | undefined>;
  /** The folder of the package's pictures, without a slash at its end. */
  getImgSourceUrl(): Promise<string>;
  getCurrentUserInfo(): Promise<CurrentUser>;
  /** Leaves the package for the host's first page. */
  goHome(): Promise<void>;
  /** Whether Alipay can be opened from here. */
  hasAlipay(): Promise<boolean>;
  /** Hands an order to a payment app. "9000" means paid. */
  orderPay(order: { payType: string; payStr: string }): Promise<string>;

  getCityInfo(code: string): Promise<BookingCity | undefined>;
  getHotCityList(isAbroad: boolean): Promise<BookingCity[]>;
  searchCityByKey(keyword: string): Promise<BookingCity[]>;
  /** Pages count from 0. */
  getCitiesByLetter(query: { isAbroad: boolean; letter: string; limit: number; page: number }): Promise<BookingCity[]>;

  /** The people of these ids whom the host knows, in its own order. */
  getUserInfo(ids: string[]): Promise<BookingPerson[]>;
  getStaffList(query: PeoplePage): Promise<BookingPerson[]>;
  searchStaffList(search: PeopleSearch): Promise<BookingPerson[]>;

  /** The documents of a member of staff or an external contact. */
  getTraveller(id: string): Promise<BookingTraveller>;
  getExternalStaffIds(id: string): Promise<BookingTraveller>;
  /** Fails when the document is refused, as `updateTravellerInfo` does. Saving makes it the one that bookings use. */
  createTravellerInfo(document: TravellerCertificate): Promise<WriteReply>;
  updateTravellerInfo(document: TravellerCertificate): Promise<WriteReply>;

  getExternalStaffList(query: PeoplePage): Promise<BookingPerson[]>;
  /** All matches are on the first page. */
  searchExternalStaffList(search: PeopleSearch, list: PeoplePage): Promise<ExternalContact[]>;
  /** Nothing for one that no longer exists. */
  getExternalStaffId(id: string): Promise<ExternalContact | undefined>;
  /** Takes name and mobile number from the document. Refused with a code of `EContactRefusal`. */
  createExternalStaff(companyId: string, document: TravellerCertificate): Promise<WriteReply<BookingPerson>>;
  /** The same as `updateExternalStaff`. Refused with the code -1 and the message in `data`. */
  externalStaff(id: string, changes: ContactChanges): Promise<WriteReply>;
  updateExternalStaff(id: string, changes: ContactChanges): Promise<WriteReply>;
  /** Done when `msg` is "ok". */
  deleteExternalStaff(id: string): Promise<WriteReply>;

  getRootDepartment(companyId: string): Promise<BookingDepartment>;
  /** The departments directly below another one. */
  getDepartments(departmentId: string): Promise<BookingDepartment[]>;
  getProjects(companyId: string): Promise<Named[]>;
  /** The cost centres that a department or project can be charged to; bookings take the first. */
  getCostCenter(organizeId: string): Promise<Named[]>;
  getReason(companyId: string): Promise<{ code: number; data: TripReason[]; msg: string; responseTime: number }>;
  getPremiumReason(companyId: string): Promise<PremiumReason[]>;

  getBudgets(tripId: string): Promise<TripBudgets>;
  /** An empty budget where there is no id. */
  getBudgetDetail(detailId: string | undefined): Promise<DetailBudget>;
  /** How many days a search may move from the planned day, either way; negative for none. */
  getAvailableRangeDate(): Promise<{ days: number }>;
  /**
   * Looks who of the travellers has a ticket or a room for an item of a trip by now, or an order that is still to be
   * paid. What it gives asks the user about that, and says whom to book for; nothing where no order is to go out.
   */
  findTickets(item: ItemKeys, travellerIds: string[]): Promise<() => Promise<PeopleToBook | undefined>>;
}

/** An item of an approved trip. */
export interface ItemKeys {
  tripId: string;
  detailId: string;
}

/** Staff, by their ids. */
export type PeopleToBook = Required<Pick<BookingSearchParams, 'travellerIds'>> &
  Pick<BookingSearchParams, 'travellerNote'>;

export interface CurrentUser {
  /** Of the staff record. */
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

/** Pages count from 1. */
export interface PeoplePage {
  companyId: string;
  pageNo: number;
  limit: number;
}

export interface PeopleSearch {
  /** What the user typed. */
  val: string;
  pageNo: number;
  limit: number;
}

/** Somebody outside the company with whom its staff travel. The host may add more fields. */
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
  /** For the picker: whether departments stand below it, and whether it is chosen. */
  children?: boolean;
  radio?: boolean;
}

export interface TripReason {
  id: string;
  reason: string;
  isDefault?: boolean;
  companyId?: string;
}

/** Why a booking may cost more than its budget. */
export interface PremiumReason {
  id: string;
  premiumReason: string;
  isDefault?: boolean;
  companyId?: string;
  createdAt?: Date;
  updatedAt?: Date;
  deletedAt?: Date | null;
}

/** All amounts are the share of one traveller, in yuan and not rounded: `sharesFor` makes those of an order. */
export interface TripBudgets {
  /** It may cover more than the items listed: allowances are nothing to book. */
  totalPrice: number;
  travellerNum?: number;
  budgetList: DetailBudget[];
}

/** The budget of one item of a trip, for one traveller. */
export interface DetailBudget {
  /** Empty for an item that is neither a journey nor a stay, and for no item at all. */
  type: 'OUTTRIP' | 'BACKTRIP' | 'HOTEL' | '';
  detailId: string;
  /** Yuan. */
  price: number;
  /** Of a stay. The budget for a night is a numeric text with all its digits. */
  dayPrice?: string;
  cityName?: string;
  /** Of a journey. */
  deptcityName?: string;
  arrivalCityName?: string;
}
