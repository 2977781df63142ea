/*
 * Connects the booking package to the app: `handOver` gives it one object of callbacks, through
 * which it asks for cities, people, contacts, company data, budgets and tickets. Most callbacks
 * pass their arguments straight to one of the injected services and return its promise. The few
 * others answer from app state, navigate or start a payment. Nothing is requested during the
 * handover by the callbacks themselves; they do their work when the package calls them.
 */
import { Injectable, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { Navigation } from '@app/navigation';
import { Alipay } from '@app/platform/alipay';
import { CommonDataService } from '@app/services/common-data.service';
import { tabIndexPage } from '@pages/home/pages';
import { BookingService, type HostCallbacks } from '../entry-services';
import { daysOfLeeway } from '../leeway';
import { TripTicketsService } from '../trip-tickets.service';
import { BookingCitiesService } from './booking-cities.service';
import { BookingCompanyService } from './booking-company.service';
import { BookingContactsService } from './booking-contacts.service';
import { BookingPeopleService } from './booking-people.service';
import { BookingRequestService } from './booking-request.service';

@Injectable({ providedIn: 'root' })
export class BookingCallbacks {
  private readonly booking = inject(BookingService);
  private readonly servers = inject(ApiInitService);
  private readonly user = inject(CommonDataService);
  private readonly navigation = inject(Navigation);
  private readonly alipay = inject(Alipay);
  private readonly cities = inject(BookingCitiesService);
  private readonly people = inject(BookingPeopleService);
  private readonly contacts = inject(BookingContactsService);
  private readonly company = inject(BookingCompanyService);
  private readonly budgets = inject(BookingRequestService);
  private readonly tickets = inject(TripTicketsService);

  /**
   * The caller supplies `getToken`, while `getNewToken` is answered from the user service. The
   * promise is the one of `bookingConfig`, so a failed handover reaches the caller.
   */
  handOver(getToken: HostCallbacks['getToken']): Promise<void> {
    const { cities, people, contacts, company, budgets, tickets } = this;
    return this.booking.bookingConfig({
      // Reads the host at the time of the call, so a change after the handover is still seen.
      getBaseData: async () => ({ api: this.servers.APIHostNew }),
      getToken,
      getNewToken: () => this.user.getToken(),
      getImgSourceUrl: async () => 'assets/chengfan-booking/images',
      getCurrentUserInfo: () => people.getCurrentUserInfo(),
      // Resolves without a value once `setRoot` is done, whatever `setRoot` itself returns.
      goHome: async () => void (await this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex: 0 })),
      hasAlipay: async () => this.alipay.available,
      // Only the pay type 'ALIPAY' reaches `alipay.pay`; with another type no payment is started.
      orderPay: async ({ payType, payStr }) => (payType === 'ALIPAY' ? this.alipay.pay(payStr) : ''),

      // The arrow functions here and below keep each method bound to its service. Passing
      // `cities.getCityInfo` itself would lose its `this`.
      getCityInfo: (code) => cities.getCityInfo(code),
      getHotCityList: (isAbroad) => cities.getHotCityList(isAbroad),
      searchCityByKey: (keyword) => cities.searchCityByKey(keyword),
      getCitiesByLetter: (query) => cities.getCitiesByLetter(query),

      getUserInfo: (ids) => people.getUserInfo(ids),
      getStaffList: (query) => people.getStaffList(query),
      searchStaffList: (search) => people.searchStaffList(search),

      getTraveller: (id) => people.getTraveller(id),
      // Answers with the same traveller record as `getTraveller`, documents included, and not with
      // a list of ids.
      getExternalStaffIds: (id) => people.getTraveller(id),
      // Creating and updating are the same call, because `saveDocument` looks up whether the
      // person already has a document of that type and chooses by that.
      createTravellerInfo: (document) => people.saveDocument(document),
      updateTravellerInfo: (document) => people.saveDocument(document),

      getExternalStaffList: (query) => contacts.getExternalStaffList(query),
      searchExternalStaffList: (search, list) => contacts.searchExternalStaffList(search, list),
      getExternalStaffId: (id) => contacts.getExternalStaffId(id),
      // If the server refuses the contact, the promise still resolves, with a `code` other than 0.
      // It rejects if no answer arrived.
      createExternalStaff: (companyId, document) => contacts.createExternalStaff(companyId, document),
      // Two names for one operation; a change to one has to be made to the other.
      externalStaff: (id, changes) => contacts.updateExternalStaff(id, changes),
      updateExternalStaff: (id, changes) => contacts.updateExternalStaff(id, changes),
      deleteExternalStaff: (id) => contacts.deleteExternalStaff(id),

      getRootDepartment: (companyId) => company.getRootDepartment(companyId),
      getDepartments: (id) => company.getDepartments(id),
      getProjects: (companyId) => company.getProjects(companyId),
      getCostCenter: (id) => company.getCostCenter(id),
      getReason: (companyId) => company.getReason(companyId),
      getPremiumReason: (companyId) => company.getPremiumReason(companyId),

      getBudgets: (tripId) => budgets.getBudgets(tripId),
      getBudgetDetail: (detailId) => budgets.getDetailBudgetById(detailId),
      getAvailableRangeDate: async () => ({ days: daysOfLeeway }),
      findTickets: (item, travellerIds) => tickets.beforeOrder(item, travellerIds),
    });
  }
}
