/*
 * Gives the booking package the signed-in user, lists of colleagues and the identity documents of
 * a traveller, and saves documents that the package sends back. Lists of staff go through
 * `getPage`, which `BookingContactsService` also uses for external contacts. Documents are
 * identified by person and type: `getTraveller` and `saveDocument` both find them through
 * `getDocument`.
 */
import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { HostApi } from '@api/http/host-api';
import { API } from '@api/rpc/client';
import { CoinService } from '@app/services/coin.service';
import { type IdentityInfo } from '@models/staff/identity-info';
import { Staff } from '@models/staff/staff';
import { ECertificateType } from '@models/staff/staff.enums';
import { HOME_ZONE, date, sameClockIn } from '@shared/dates';
import { storedStaff } from '@shared/login-keys';
import { withTimeout } from '@shared/timeouts';
import { type UrlPath, urlPath } from '@shared/url-path';
import { BookingFormatService, type PersonRecord } from '../booking-format.service';
import {
  type BookingPerson,
  type BookingTraveller,
  type CurrentUser,
  type PeoplePage,
  type PeopleSearch,
  type TravellerCertificate,
  type WriteReply,
} from '../entry-services';

/**
 * Types that `getTraveller` asks for. A document of a type that isn't listed here can be saved but
 * won't be shown to the package.
 */
const documentTypes = [ECertificateType.ID, ECertificateType.PASSPORT, ECertificateType.HKMTP, ECertificateType.OTHERS];

/** The user, their colleagues, and the identity documents of all travellers, for the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingPeopleService {
  private readonly host = inject(HostApi);
  private readonly coins = inject(CoinService);
  private readonly format = inject(BookingFormatService);
  private readonly staff = API.module('staff');

  /**
   * Throws if nobody is signed in. It also writes the staff record to `storedStaff`, from which
   * the contacts service takes the company and the operator.
   */
  async getCurrentUserInfo(): Promise<CurrentUser> {
    const staff = await Staff.getCurrent();
    if (!staff) throw ERR.NEED_LOGIN();
    storedStaff.set(staff);
    const { id: userId, name, mobile, avatar: userFace, companyId, company } = staff;
    const coinAccountId = staff.accountId ?? '';
    // Only the payment page shows the user's coins, so continue without them if they can't be loaded.
    const account = await withTimeout(this.coins.getCoinAccountByAccountId(coinAccountId)).catch(console.error);
    // After a failed or late coin request, `console.error` has returned undefined, so `account`
    // and `coin` are undefined and the other fields are complete.
    return {
      ...{ name, mobile, userId, userFace, companyId, coin: account?.balance, coinAccountId },
      companyInfo: {
        id: companyId,
        name: company?.name ?? '',
        mobile: company?.mobile ?? '',
        budgetType: company?.budgetType,
      },
    };
  }

  async getUserInfo(ids: string[]): Promise<BookingPerson[]> {
    return this.format.formatToIStaffList(
      await this.host.query<PersonRecord[] | null>(urlPath`/api/v1/staff/byIds`, { ids }),
    );
  }

  /** Uses the user's company, and not the one in `page`. */
  async getStaffList(page: PeoplePage): Promise<BookingPerson[]> {
    const { companyId } = await this.getCurrentUserInfo();
    return this.getPage(urlPath`/api/v1/staff/ofCompany/${companyId}`, page);
  }

  /**
   * The path holds only the name, so the user's company goes along as a parameter. As in
   * `getStaffList`, finding the company also loads the coins, and the search waits for that.
   */
  async searchStaffList(search: PeopleSearch): Promise<BookingPerson[]> {
    const { companyId } = await this.getCurrentUserInfo();
    return this.getPage(urlPath`/api/v1/staff/byName/${search.val}`, search, companyId);
  }

  /** The server's `offset` is the number of the page, not of a record. */
  async getPage(path: UrlPath, { limit, pageNo }: Pick<PeoplePage, 'limit' | 'pageNo'>, companyId?: string) {
    // Page 3 with a limit of 20 is sent as offset 3, not 40.
    const params = { companyId, limit, offset: pageNo };
    return this.format.formatToIStaffList(await this.host.get<PersonRecord[] | null>(path, { params }));
  }

  /**
   * Requests all document types at the same time. A type that the person doesn't have yields null
   * and is dropped, but one failed request rejects the whole call.
   */
  async getTraveller(staffId: string): Promise<BookingTraveller> {
    const stored = await Promise.all(documentTypes.map((type) => this.getDocument(staffId, type)));
    return this.format.formatTraveller(stored.flatMap((document) => document ?? []));
  }

  /**
   * Saves the document in place of the person's old one of the same type. Ignores the `id`, because it may have been
   * copied from another document.
   */
  async saveDocument(document: TravellerCertificate): Promise<WriteReply> {
    // Takes `id` and `updatedAt` out of the values to be written, and replaces missing names by
    // empty ones.
    const { id: _id, updatedAt: _at, lastName = '', firstName = '', ...fields } = document;
    const certificateType: number = document.certificateType;
    const born = date(document.birthday || null);
    // The package sends a day without a zone. It is stored as midnight of that day in the home
    // zone, whatever the zone of the device: '1990-02-15' becomes 1990-02-14T16:00:00Z. A birthday
    // that can't be read is stored as null.
    const birthday = born.isValid() ? sameClockIn(HOME_ZONE, born.startOf('day')).toDate() : null;
    const values = { ...fields, lastName, firstName, certificateType, birthday };

    // This lookup decides between update and create, so a second passport for the same person
    // overwrites the first one and isn't added to it.
    const stored = await this.getDocument(document.staffId, certificateType);
    const data = await (stored
      ? this.staff.updateIdentityInfo(stored.id, values)
      : this.staff.createIdentityInfo(values));
    return { code: 0, msg: '', data };
  }

  private getDocument(staffId: string, certificateType: number): Promise<IdentityInfo | null> {
    return this.staff.getIdentityInfoBy({ staffId, certificateType });
  }
}
